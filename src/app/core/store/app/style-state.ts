import { action, defineState, on } from '../define-state';

/** The server's style record, which colours the whole app. It may have keys for which there is no default here. */
export interface StyleState {
  appMaxWidth: number;
  style: Record<string, unknown>;
  bottomMenu: Record<string, unknown>;
  elementBackgroundColor: string;
  elementTextColor: string;
  pageBgColor: string;
  blockBgColor: string;
  mainColor: string;
  blackColor: string;
  whiteColor: string;
  sideMenuLogoImage: string;
  customCss: string | null;
  sideMenuShowDivider: boolean;
  sideMenuShowDevelopedBy: boolean;
  /** Width to height of article and product images. */
  contentImageRateArticle: number;
  contentImageRateProduct: number;
  blockBalanceHorizontalMargin: number;
  blockBalanceVerticalMargin: number;
  navBackgroundColor?: string;
  mainMenuButtonsOpacity?: number;
  notBalanceBlockHorizontalMargin?: number;
  notBalanceBlockVerticalMargin?: number;
  infoButtonBackgroundColor?: string;
  mainPageBackgroundColor?: string;
  backgroundImage?: string;
  [key: string]: unknown;
}

export const StyleActions = {
  SetStyle: action('[Style] Set style', (style?: Partial<StyleState>) => ({ style })),
};

export const StyleState = defineState<StyleState>(
  'StyleState',
  {
    appMaxWidth: 800,
    style: {},
    bottomMenu: {},
    elementBackgroundColor: '#000',
    elementTextColor: '#fff',
    pageBgColor: '#f3f3f3',
    blockBgColor: '#e3e7e7',
    mainColor: '#000',
    blackColor: '#000',
    whiteColor: '#fff',
    sideMenuLogoImage: '',
    customCss: '',
    sideMenuShowDivider: false,
    sideMenuShowDevelopedBy: false,
    contentImageRateArticle: 1,
    contentImageRateProduct: 1,
    blockBalanceHorizontalMargin: 0,
    blockBalanceVerticalMargin: 0,
  },
  [on(StyleActions.SetStyle, (state, { style }) => ({ ...state, ...withoutNulls(style) }))],
);

/** What the server leaves empty keeps its default. */
function withoutNulls(style?: Partial<StyleState>): object {
  return Object.fromEntries(Object.entries(style ?? {}).filter(([, value]) => value !== null));
}
