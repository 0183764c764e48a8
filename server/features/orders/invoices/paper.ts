import { inUserFormat } from '../../../core/startUp/formats';
import type { Settings } from '../../../core/startUp/preferences';
import { html } from '../../../core/transport/page';
import { inRupees } from '../records/money';

export const dayText = (time = '') => time.slice(0, 10).split('-').reverse().join('/');

/** Returns functions that write an amount and a day as the user with these settings reads them. */
export const writerFor = (settings: Settings) => ({
  money: (amount: number) => inRupees(amount, settings),
  day: (time?: string) => inUserFormat(dayText(time), settings),
});

/** The app drops style sheets, so each element of an invoice has its own style. */
export const label = 'color:#52606d;font-size:13px';
const cell = 'padding:6px 0;border-top:1px solid #c5ccd4;vertical-align:top';
const figure = `${cell};padding-left:8px;text-align:right;white-space:nowrap`;

export const party = (role: string, name: string, ...lines: string[]) => html`
<p style="margin:0 0 12px"><span style="${label}">${role}</span><br><b>${name}</b>${lines
  .filter(Boolean)
  .map((line) => html`<br>${line}`)}</p>`;

export const row = (text: string, amount: string, note = '') => html`
<tr><td style="${cell}">${text}${note && html`<br><span style="${label}">${note}</span>`}</td>
<td style="${figure}">${amount}</td></tr>`;

export const totalRow = (amount: string) => html`
<tr><td style="${cell}"><b>Total</b></td>
<td style="${figure}"><b>${amount}</b></td></tr>`;
