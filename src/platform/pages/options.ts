export interface TitleButton {
  text?: string
  fontSize?: number
  width?: string
  /** At the left end of the bar, beside the back arrow; otherwise at the right. */
  float?: 'left'
  /** An arrow beside the text: the button opens a choice. */
  select?: boolean
  /** The menu icon in place of a text. */
  type?: 'menu'
}

/** How a page's window looks and behaves. What a page leaves out takes the default. */
export interface WindowOptions {
  navigationBarTitleText?: string
  navigationBarBackgroundColor?: string
  navigationBarTextStyle?: 'white' | 'black'
  /** "custom": the page draws its own header. */
  navigationStyle?: 'default' | 'custom'
  titleNView?: false | { type?: 'transparent'; backgroundColor?: string; buttons?: TitleButton[] }
  transparentTitle?: 'auto'
  enablePullDownRefresh?: boolean
  /** The refresh indicator is white, for a page whose own colour goes on above it. */
  pullDownTextStyle?: 'white'
  disableScroll?: boolean
  onReachBottomDistance?: number
  bounce?: 'none' | 'all'
  scrollIndicator?: 'none'
  softinputNavBar?: 'none'
  softinputMode?: 'adjustResize'
  pageOrientation?: 'auto'
  /** The page's file exports `showElsewhere`, which may keep the page from opening. So its frame waits for the code. */
  mayShowElsewhere?: boolean
}

export interface PageEntry<Path extends string = string> extends WindowOptions {
  path: Path
}

/** The app's pages. The table of pages extends this interface with their paths. */
export interface AppPages {}
/** A page of the app. A path that isn't in the table doesn't compile. */
export type PagePath = keyof AppPages
