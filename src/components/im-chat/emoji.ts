import { settings } from '@/service/settings'

/** The app's own faces. Comments carry each as a picture with its number in this list, counted from 1. */
export const EMOJI = [
  ...'😊\uFE0F 😋 😍 😚 😛 😜 😝 🤪 😀 😁 😂 😃 😄 😅 😆 😇 😉 😗 😘 😙'.split(' '),
  ...'🙂 🙃 🤑 🤣 🤩 🥰 🤗 🤭 🤫 🤔 🤐 🤨 😐\uFE0F 😑\uFE0F'.split(' '),
  ...'😶\uFE0F 😏\uFE0F 😒\uFE0F 🙄\uFE0F 😬\uFE0F 🤥\uFE0F 😌\uFE0F 😔\uFE0F 😪 🤤 😴 😷 🤒 😕 😟'.split(' '),
]

const pictureOf = (index: number) =>
  `<img style="width:20px;height:20px" src="${settings.resourceUrl}//static/img/emoji/${index + 1}.png?&token=" alt />`

const escapeText = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** What was typed, as the HTML in which comments are kept. */
export const commentHtml = (text: string) =>
  EMOJI.reduce((html, face, index) => html.replaceAll(face, pictureOf(index)), escapeText(text))

/** A kept comment with its faces as characters again; other pictures stay. */
export const withFaces = (html: string) =>
  html.replace(/<img[^>]*?emoji\/(\d+)\.[^>]*>/gi, (picture, number) => EMOJI[number - 1] ?? picture)
