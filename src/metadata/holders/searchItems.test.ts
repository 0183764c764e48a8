import { expect, test } from 'vitest';
import { menu } from './menu';
import { searchItems } from './searchItems';

const form = (WS_MENU_ID: string) => ({ ITEM_TYPE: 'FORM', WS_MENU_ID });

test('a form is found only when the menu leads to it', () => {
  const leaf = { item_id: 'NEW_ORDER', child_nodes: [] };
  const tree = [
    { item_id: 'SALES', child_nodes: [{ item_id: 'GROUP', child_nodes: [leaf] }] },
    { item_id: 'ADMIN' },
  ];
  const report = { ITEM_TYPE: 'REPORT' };
  const items = [form('NEW_ORDER'), null, form('GROUP'), form('ADMIN'), report];
  searchItems.setTarvoMetaData(items);
  searchItems.setTarvoMetaData('');
  expect(searchItems.getTarvoMetadata()).toEqual([report]);
  for (const given of [tree, JSON.stringify(tree)]) {
    menu.initalize({ MENU_METADTA: given });
    searchItems.setTarvoMetaData(items);
  }
  expect(searchItems.getTarvoMetadata()).toEqual([
    ...[report, form('NEW_ORDER'), report],
    ...[form('NEW_ORDER'), report],
  ]);
});
