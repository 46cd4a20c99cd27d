import { settings } from '@/service/settings'

/** The app's emoji. In the HTML of comments, each is a picture named by its number in this list, counted from 1. */
export const EMOJI = [
  ...'😊\uFE0F 😋 😍 😚 😛 😜 😝 🤪 😀 😁 😂 😃 😄 😅 😆 😇 😉 😗 😘 😙'.split(' '),
  ...'🙂 🙃 🤑 🤣 🤩 🥰 🤗 🤭 🤫 🤔 🤐 🤨 😐\uFE0F 😑\uFE0F'.split(' '),
  ...'😶\uFE0F 😏\uFE0F 😒\uFE0F 🙄\uFE0F 😬\uFE0F 🤥\uFE0F 😌\uFE0F 😔\uFE0F 😪 🤤 😴 😷 🤒 😕 😟'.split(' '),
]

const pictureOf = (index: number) =>
  `<img style="width:20px;height:20px" src="${settings.resourceUrl}//static/img/emoji/${index + 1}.png?&token=" alt />`

const escapeText = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** Converts typed text to the HTML in which the service keeps comments. */
export const commentHtml = (text: string) =>
  EMOJI.reduce((html, face, index) => html.replaceAll(face, pictureOf(index)), escapeText(text))

/** Turns the emoji pictures in a comment's HTML back into characters. Other pictures stay. */
export const withFaces = (html: string) =>
  html.replace(/<img[^>]*?emoji\/(\d+)\.[^>]*>/gi, (picture, number) => EMOJI[number - 1] ?? picture)
