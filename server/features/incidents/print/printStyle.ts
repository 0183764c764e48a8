/*
 * Holds the look of the printed incident as one style element within the page. Boxes and responses
 * are not split between sheets where this can be avoided, and long words wrap instead of widening
 * the column of 800 pixels.
 */
import { html } from '../../../core/transport/page';

/**
 * The print test removes this element by its tags before it compares the text of the page.
 */
export const printStyle = html`<style>
* { box-sizing: border-box; }
body { margin: 0 auto; padding: 24px; max-width: 800px; color: #1d2733; background: #fff;
  font: 14px/1.45 system-ui, sans-serif; overflow-wrap: anywhere; }
h1 { margin: 8px 0 16px; font-size: 20px; line-height: 1.25; }
h2 { margin: 0 0 6px; font-size: 15px; }
p { margin: 0 0 4px; }
img { height: 40px; }
.date { float: right; }
dl { display: grid; grid-template-columns: minmax(110px, auto) 1fr; gap: 4px 16px; margin: 0 0 16px; }
dt { color: #52606d; }
dd { margin: 0; }
.boxes { display: flex; flex-wrap: wrap; gap: 12px; margin: 16px 0; }
section { flex: 1 1 220px; padding: 12px; border: 1px solid #c5ccd4; border-radius: 6px;
  break-inside: avoid; }
table { width: 100%; margin: 16px 0; border-collapse: collapse; }
caption { margin-bottom: 6px; font-weight: 600; text-align: start; }
th, td { padding: 6px; border: 1px solid #c5ccd4; text-align: start; vertical-align: top; }
th { hyphens: auto; }
.response { padding: 10px 0; border-top: 1px solid #c5ccd4; break-inside: avoid; }
.note { color: #52606d; }
</style>`;
