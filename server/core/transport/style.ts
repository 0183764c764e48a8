/**
 * Styles the server's own pages as one narrow, centred column with controls of full width. `page`
 * inserts this text unescaped into its style element, so it must never contain a closing style
 * tag. The column is limited to 480px, or to 960px if it holds a table and the window is at least
 * 600px wide. Buttons have white text, which `.choices span` and `.choices small` must set back to
 * dark, as choices have a white background. An empty paragraph loses its margin and so takes up no
 * room.
 */
export const style = `
* { box-sizing: border-box; }
body { margin: 0; color: #1d2733; background: #f5f6f8; font: 16px/1.45 system-ui, sans-serif; }
header { padding: 14px 16px; color: #fff; background: #14508c; font-weight: 600; }
main { max-width: 480px; margin: 0 auto; padding: 16px; overflow-wrap: anywhere; }
h1 { margin: 8px 0 16px; font-size: 22px; line-height: 1.25; }
h2 { margin: 16px 0 12px; font-size: 18px; }
p { margin: 0 0 16px; }
label { display: block; margin-bottom: 6px; font-weight: 600; }
input, button { width: 100%; min-height: 48px; margin-bottom: 12px; padding: 10px 14px;
  border: 1px solid #7b8794; border-radius: 8px; color: inherit; background: #fff; font: inherit; }
button { border-color: #14508c; color: #fff; background: #14508c; font-weight: 600; cursor: pointer; }
button.second { color: #14508c; background: #fff; }
button:disabled { border-color: #7b8794; background: #7b8794; cursor: default; }
.choices { margin: 0; padding: 0; list-style: none; }
.choices button { margin-bottom: 8px; border-color: #c5ccd4; text-align: start; }
.choices span, .choices small { color: #1d2733; font-weight: 400; }
.choices span { margin-inline-start: 6px; font-size: 14px; }
.choices small { display: block; color: #52606d; font-size: 14px; }
a { display: inline-block; padding: 10px 0; color: #14508c; }
:focus-visible { outline: 3px solid #f0a020; outline-offset: 2px; }
table { width: 100%; border-collapse: collapse; }
@media (min-width: 600px) { main:has(table) { max-width: 960px; overflow-wrap: break-word; } }
th, td { padding: 6px 8px; border-bottom: 1px solid #c5ccd4; text-align: start; }
p:empty { margin: 0; }
[role='alert'] { padding: 12px 14px; border-radius: 8px; color: #7d1a12; background: #fbe6e3; }
`;
