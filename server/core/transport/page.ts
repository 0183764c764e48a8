import { type Answer, htmlType, scriptValue } from './answer';
import { style } from './style';

/** Text that is safe markup, and is not escaped again. */
class Markup {
  constructor(readonly text: string) {}
}

const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

const escapeText = (text: string) => text.replace(/[&<>"']/g, (sign) => entities[sign] ?? sign);

type Content = Markup | string | Content[];

function markupText(value: Content): string {
  if (Array.isArray(value)) return value.map(markupText).join('\n');
  return value instanceof Markup ? value.text : escapeText(value);
}

/** Makes markup whose values are escaped, unless they are markup themselves. */
export const html = (parts: TemplateStringsArray, ...values: Content[]) =>
  new Markup(String.raw({ raw: parts }, ...values.map(markupText)));

/** Writes a value into a script of a page. */
export const data = (value: unknown) => new Markup(scriptValue(value));

export const firstPageLink = html`<p><a href="/index.html">To the first page</a></p>`;

/** The language is set on the body, because the app recognises a page by the plain text "<html>". */
export const page = (title: string, content: Markup, status = 200): Answer => ({
  status,
  type: htmlType,
  body: html`<!doctype html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<link rel="icon" href="data:,">
<style>${new Markup(style)}</style>
</head>
<body lang="en">
<header>Sample marketplace</header>
<main>
<h1>${title}</h1>
${content}
</main>
</body>
</html>
`.text,
});

export const signOnFirst = page('Please sign on', firstPageLink);

export const notFound = () => page('There is no such page', firstPageLink, 404);
