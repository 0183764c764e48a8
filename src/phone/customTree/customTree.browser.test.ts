/*
 * Draws a small tree of forms in the browser and drags one entry twice, once to a refused place
 * and once to an allowed one. The mocks passed in the config replace the tree's own methods of the
 * same names, so their calls tell how each drag ended.
 */
import { expect, it, vi } from 'vitest';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { $ } from '#kit/document/jquery';
import { usePrecompiledTemplates } from '../views/viewFixture';
import { CustomTree } from './customTree';

const item = (itemId: string, ...children: object[]) => ({ itemId, index: 1, children });

it('an entry can be dragged to another form, but not into a closed module', async () => {
  usePrecompiledTemplates();
  $('body').html('<main></main>');
  const [onChange, onDragStart, complete] = [vi.fn(), vi.fn(), vi.fn()];
  const tree = [
    { formId: 'F1', children: [item('A', item('B', item('C')))] },
    { formId: 'F2', children: [item('D')] },
    { formId: 'F3' },
  ];
  new CustomTree({ renderTo: 'main', tree, onChange, onDragStart, complete });
  const entry = (id: string) => $(`#${id}`)[0] as HTMLElement;
  expect(
    $('main li')
      .get()
      .map(({ id }) => id),
  ).toEqual(['F1', 'A', 'B', 'C', 'F2', 'D', 'F3']);
  expect($('#F1 #A #B').find('#C')).toHaveLength(1);
  await vi.dynamicImportSettled();

  // Every entry except C now belongs to the closed module, so C may not be dropped beside D.
  $('main li').not('#C').data('module', 'c');
  await dragItem(entry('C'), entry('D'));
  expect($('#F2 #C')).toHaveLength(0);
  // A refused drag still starts and completes, but it reports no change.
  expect([onDragStart, onChange, complete].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1]);
  $('#D').removeData('module');
  await dragItem(entry('C'), entry('D'));
  expect($('#F2 #C')).toHaveLength(1);
  expect(onChange.mock.calls).toEqual([[entry('C')]]);

  entry('F1').querySelector<HTMLElement>('.tree-opener')?.click();
  expect(entry('F1').className).toBe('tree-collapse');
});
