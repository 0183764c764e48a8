/*
 * Compiles one card template and registers it under the name parcelCard, so that a list can find
 * it by name or call it directly. The placeholders address columns by position, so the data must
 * be an array in the order of columns.
 */
import '../src/marketplace/orders/list/orderCard.css';
import { compile, loadCompiler, templates } from '../src/workspace/templates/engine';
import { columns } from './records';

/**
 * CITY is the second column, so it gives {{record.1.VALUE}}.
 */
const cell = (id: (typeof columns)[number]) => `{{record.${columns.indexOf(id)}.VALUE}}`;

const text = `
<article class="zav-order">
  <header class="zav-order__head">
    <div>
      <h2><a class="order-summary-lnk" href="#">${cell('NO')}</a></h2>
      <b class="zav-amount">${cell('AMT')}</b>
    </div>
    <div>
      <span class="zav-order__stage">${cell('STATE')}</span>
      <time>${cell('WEIGHT')}</time>
    </div>
    <p>${cell('BUYER')}, ${cell('CITY')}</p>
  </header>
  <p class="zav-order__notice">${cell('NOTE')}</p>
  <p>${cell('SELLER')}</p>
</article>`;

await loadCompiler();

/** Both lists draw their cards through this template, which has the look of an order card. */
export const card = compile(text);
export const cardFile = 'templates/parcelCard.vqtpl';
templates.parcelCard = card;
