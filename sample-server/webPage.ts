/*
 * Renders a small standalone HTML document from optional values: a heading, a paragraph, pictures,
 * a copy button and links. Strings put into Hono's `html` tag are escaped, while nested `html`
 * fragments go in as markup. A missing title falls back to a fixed name, in the tab as well as in
 * the heading; the other parts are left out when empty.
 */
import { html } from 'hono/html'

export interface WebPage {
  title?: unknown
  /**
   * Becomes the first `p` of the body, the element whose text the copy button reads.
   */
  text?: unknown
  pictures?: unknown[]
  /** On a button that copies the text. */
  copyText?: unknown
  /**
   * An entry with a falsy address comes out as a plain paragraph with its label instead of a link.
   */
  buttons?: [label: unknown, address: unknown][]
}

/** What stands outside the app: behind scanned codes, and as help. */
export const webPage = ({ title, text, pictures = [], copyText, buttons = [] }: WebPage) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta name="viewport" content="width=device-width" />
      <title>${title || '山外小集'}</title>
      <style>
        body {
          max-width: 480px;
          margin: 24px auto;
          padding: 0 20px;
          color: #222;
          font: 16px/1.7 sans-serif;
        }
        h1 {
          font-size: 22px;
        }
        p {
          white-space: pre-line;
        }
        img {
          display: block;
          max-width: 100%;
          margin: 16px auto;
          border-radius: 8px;
        }
        a,
        button {
          display: block;
          box-sizing: border-box;
          width: 100%;
          margin-top: 12px;
          padding: 10px;
          border: 1px solid #ddd;
          border-radius: 24px;
          background: none;
          color: inherit;
          font: inherit;
          text-align: center;
          text-decoration: none;
        }
      </style>
      <body>
        <h1>${title || '山外小集'}</h1>
        ${text ? html`<p>${text}</p>` : ''}
        ${pictures.filter(Boolean).map((url) => html`<img src="${url}" alt="" />`)}
        ${
          copyText
            ? html`<button onclick="navigator.clipboard.writeText(document.querySelector('p').innerText)">
                ${copyText}
              </button>`
            : ''
        }
        ${buttons.map(([label, address]) =>
          address ? html`<a href="${address}">${label}</a>` : html`<p>${label}</p>`,
        )}
      </body>
    </html>`
