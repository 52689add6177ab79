import { html } from 'hono/html';

/** A page of another site than the app. */
export function page(title: string, content: ReturnType<typeof html>) {
  return html`<!doctype html>
    <html lang="ru">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          margin: 24px;
          font: 17px/24px system-ui;
          color: #17212b;
        }
        h1 {
          font-size: 20px;
        }
        .sum {
          font-size: 32px;
          font-weight: 600;
        }
        label {
          display: block;
          margin: 16px 0;
          font-size: 13px;
          color: #5a6772;
        }
        input,
        button {
          box-sizing: border-box;
          width: 100%;
          height: 52px;
          border: 1px solid #c9d2da;
          border-radius: 12px;
          font: inherit;
          font-size: 17px;
          padding: 0 16px;
        }
        .pair {
          display: flex;
          gap: 12px;
        }
        button {
          margin-top: 12px;
          border: 0;
          background: #0b7a53;
          color: #fff;
        }
        .quiet {
          background: #eef2f4;
          color: #17212b;
        }
      </style>
      ${content}
    </html>`;
}
