import { beforeAll, beforeEach, expect, it } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { engine, loadCompiler } from '#workspace/templates/engine';
import { serviceStore } from '../serviceStore';
import './helpers';

beforeAll(loadCompiler);
beforeEach(() => {
  serviceStore.AggCycleActiveStatus = 'OPEN';
  vq.zav.order_log_level = 'day';
  VRB.addBundle('fulfilment', { $hours: 'Hours &amp; minutes' });
});

const render = (text: string, data: object = {}) => engine.compile(text)(data);

const block = (call: string) => `{{#${call}}}yes{{else}}no{{/${call.split(' ')[0]}}}`;

it.each([
  [block('isSlotIdRequired v'), 'Car 1', 'yes'],
  [block('isSlotIdRequired v'), '', 'no'],
  [block('isResourceActive v'), 'true', 'yes'],
  [block('isResourceActive v'), 'false', 'no'],
  [block('isSellerResourceActive v "false"'), 'true', 'yes'],
  [block('isSellerResourceActive v "true"'), 'false', 'yes'],
  [block('isSellerResourceActive v "false"'), 'false', 'no'],
  [block('checkLogSheetColEnabled "$hours" v'), { isActive: 'true' }, 'yes'],
  [block('checkLogSheetColEnabled "$hours" v'), { isActive: 'false' }, 'no'],
  ['{{displayColumHeader v}}', '$hours', 'Hours &amp; minutes'],
  ['{{displayColumHeader v}}', '$no_of_plates', 'no of plates'],
  ['{{isConsumableQuantityColumn v}}', 'consumable_id', 'display: none;'],
  ['{{isConsumableQuantityColumn v}}', '$hours', ''],
  ['{{#getLogDiaryColWidth v}}{{/getLogDiaryColWidth}}', 'seller_comments', 'min-width: 180px;'],
  [
    '{{#displayServiceInvoiceDetails v}}{{/displayServiceInvoiceDetails}}',
    [{ isFulfilmentRequired: 'false' }],
    'display: none;',
  ],
  ['{{displayServiceInvoiceDetails v}}', [{}, { isFulfilmentRequired: 'true' }], ''],
  ['{{getCheckedStatus v}}', 'true', 'checked'],
  ['{{getJSONFieldValue "seats" v}}', '{&quot;seats&quot;:4}', '4'],
  [
    '{{consumableInputType "Closed" 7 "seats" v "string" false}}',
    '<b>4</b>',
    '&lt;b&gt;4&lt;/b&gt;',
  ],
  ['{{consumableInputType "Closed" 7 "seats" v "string" false}}', { seats: 4 }, '4'],
])('%s with %j gives %s', (text, v, expected) => {
  expect(render(text, { v })).toBe(expected);
});

it.each([
  [
    'float',
    { a: 1.5 },
    false,
    'input[vtype="FLOAT"][inputmode="decimal"][defaultValue="1.5"][required]',
  ],
  ['integer', { a: 0 }, false, 'input[vtype="INT"][defaultValue="0"]:enabled'],
  ['string', { a: '"><img>' }, true, 'textarea:disabled'],
  ['string', { a: 'Rao &amp; Co' }, false, 'input[defaultValue="Rao & Co"]'],
  ['boolean', 'true', true, '.switch > input:checked:disabled:not([required])'],
])('a resource field of the type %s with %j is drawn as a cell', (type, v, isClosed, selector) => {
  document.body.innerHTML = render('{{consumableInputType "New" 7 "a" v type isClosed}}', {
    v,
    type,
    isClosed,
  });
  const cell = document.querySelector(selector);
  expect(cell?.getAttribute('data-pk-id')).toBe('7|id|a');
  expect(document.querySelector('img')).toBeNull();
});

it('a clause that the contract no longer lists stays chosen, and a closed week closes all cells', () => {
  serviceStore.sla_clauses = [{ id: 1, name: 'Late &amp; &lt;short&gt;' }];
  serviceStore.AggCycleActiveStatus = 'DRAFT';
  const v = { sla_clause: 'OLD', sla_required: 'true' };
  document.body.innerHTML = render(
    '{{checkInputType "New" 7 "sla_clause" v.sla_clause v v false "Consignee"}}',
    { v },
  );
  const cell = document.querySelector('select') as HTMLSelectElement;
  expect([...cell.options].map(({ value, text }) => [value, text])).toEqual([
    ['-1', '--'],
    ['1', 'Late & <short>'],
    ['OLD', 'OLD'],
  ]);
  expect([cell.value, cell.disabled]).toEqual(['OLD', true]);
});
