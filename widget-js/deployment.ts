/** Where the runtime's servers live. Nothing here is secret: everything is readable in the shipped script. */
export interface WidgetDeployment {
  /** Serves the widgets and their style sheet. */
  widgetHostUrl: string;
  /** The loyalty platform; ends in "/api/". */
  kvrApiUrl: string;
  /** Gives the picture whose address it gets in its query key `url`, to pages of any origin: masks need that. */
  imageProxyUrl: string;
  youtubeApiUrl: string;
}

const defaults: WidgetDeployment = {
  widgetHostUrl: 'https://widgets.loyalty.example',
  kvrApiUrl: 'https://api.loyalty.example/api/',
  imageProxyUrl: 'https://images.loyalty.example',
  youtubeApiUrl: 'https://www.youtube.com/iframe_api',
};

/** The hosting page may set a global `DEPLOYMENT` with the entries that differ, before this script runs. */
const deployment: Readonly<WidgetDeployment> = {
  ...defaults,
  ...(globalThis as { DEPLOYMENT?: Partial<WidgetDeployment> }).DEPLOYMENT,
};

export const WIDGET_API = `${deployment.widgetHostUrl}/widgets`;
export const STYLESHEET_URL = `${deployment.widgetHostUrl}/bundle/widgetBundle/style/widgetCss`;
export const KVR_API = deployment.kvrApiUrl;
export const IMAGE_PROXY = `${deployment.imageProxyUrl}?url=`;
export const YOUTUBE_API = deployment.youtubeApiUrl;
