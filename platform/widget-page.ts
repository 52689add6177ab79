import { widgetDeployment } from './hosting-page';

/** A page that has nothing but the widget script, and keeps what the script reports in `reports`. */
export function widgetPage(origin: string): string {
  return `<!doctype html>
<html lang="ru">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Виджеты</title>
  <link rel="stylesheet" href="/widget-js/assets/styles/widgetBundle.css" />
  <style>
    body { margin: 16px; background: #fff; font: 15px/20px system-ui, sans-serif; }
    h1 { font: inherit; }
  </style>
  <h1>Страница без приложения</h1>
  <div id="place"></div>
  <script>
    DEPLOYMENT = ${JSON.stringify(widgetDeployment(origin))};
    reports = [];
    ecom = {
      processEvent: (name, payload) => reports.push({ name, ...payload }),
      getSessionKey: () => 'test-session',
    };
  </script>
  <script src="/widget-js/bundle.js"></script>
</html>`;
}
