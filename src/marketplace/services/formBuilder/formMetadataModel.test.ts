/*
 * Checks how the one form being built changes through its model. Before each test the form gets
 * the same small tree, in which the id C occurs twice, and `outline` turns the result into a short
 * text to compare.
 */
import { beforeEach, expect, it } from 'vitest';
import type { ItemDefinition } from '#forms/contract/definition';
import { formMetadataModel as model } from './formMetadataModel';

/**
 * Nested items name the form F as their parent too, which is why D's parent changes along with the
 * form's id below.
 */
const item = (itemId: string, ...children: ItemDefinition[]): ItemDefinition => ({
  itemId,
  formId: 'F',
  parentId: 'F',
  children,
});

const items = () => model.getFormMetadataModel()?.children ?? [];

/** Writes a tree as "A B(C D)". */
const outline = (level: ItemDefinition[] = items()): string =>
  level
    .map(({ itemId, children = [] }) =>
      children.length ? `${itemId}(${outline(children)})` : itemId,
    )
    .join(' ');

beforeEach(() => {
  const children = [item('A'), item('B', item('C', item('D'))), item('E', item('C'))];
  model.initializeFormMetadataModel({ ...model.getDefaultParentForm(), formId: 'F', children });
});

// For C the first match in depth counts, the one under B, so the C under E stays as it is. An
// unknown parent leaves the tree unchanged.
it.each([
  [undefined, undefined, 'A B(C(D)) E(C) X'],
  ['F', 0, 'X A B(C(D)) E(C)'],
  ['C', undefined, 'A B(C(D X)) E(C)'],
  ['C', 0, 'A B(C(X D)) E(C)'],
  ['D', undefined, 'A B(C(D(X))) E(C)'],
  ['none', undefined, 'A B(C(D)) E(C)'],
])('an item added under %j at %j gives %j', (parentId, position, tree) => {
  model.addItemToParent({ itemId: 'X' }, parentId, position);
  expect(outline()).toBe(tree);
});

// Two neighbours with the id C now stand in front, where a loop that removes while it walks could
// skip the second. Their children go with them, so D is lost as well.
it('removes every item with an id, also one beside another', () => {
  model.addItem(items(), item('C', item('A')), 0);
  model.addItem(items(), item('C'), 0);
  model.removeItem(items(), 'C');
  expect(outline()).toBe('A B E');
});

// The C added under D lies inside another C. The update stops at the outer one, hence the
// undefined between the two new labels.
it('updates the outermost items with an id in every branch', () => {
  model.addItemToParent(item('C'), 'D');
  model.updateItem(items(), { itemId: 'C', plainLbl: 'new' });
  const labels = (level: ItemDefinition[]): unknown[] =>
    level.flatMap(({ itemId, plainLbl, children = [] }) => [
      ...(itemId === 'C' ? [plainLbl] : []),
      ...labels(children),
    ]);
  expect(labels(items())).toEqual(['new', undefined, 'new']);
});

it('moves all items to another form, and only its own items to a new parent', () => {
  model.addItemToParent({ itemId: 'X', formId: 'F', parentId: 'B' }, 'B');
  model.updateFormIdforAllItems(items(), 'G', 'F');
  expect(model.findItem(items(), 'D')).toMatchObject({ formId: 'G', parentId: 'G' });
  expect(model.findItem(items(), 'X')).toMatchObject({ formId: 'G', parentId: 'B' });
});

it('keeps one condition under each name', () => {
  model.setJsonConf('ONE', { conditions: [1] });
  model.setJsonConf('TWO', { conditions: [2] });
  model.setJsonConf('ONE', { conditions: [3] });
  const { jsonConf, ...others } = model.getFormProperties();
  const formconditions = { ONE: { conditions: [3] }, TWO: { conditions: [2] } };
  expect(jsonConf).toEqual({ formconditions });
  // Names without a value are listed too, so 16 of the 17 remain beside `jsonConf`.
  expect(Object.keys(others)).toHaveLength(16);
});
