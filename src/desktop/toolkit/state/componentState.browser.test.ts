/*
 * Checks that a stateful component writes its state to the session's store and that a new one with
 * the same id takes it over. The store is emptied after each test, since all shelves share one
 * key.
 */
import { afterEach, expect, test } from 'vitest';
import { Component } from '../base/component';
import { stateStore } from './stateStore';

class Shelf extends Component {
  order?: string[];

  override getState(): object {
    return { order: this.order };
  }
}

const open = (settings: object) => new Shelf({ stateful: true, stateId: 'SHELF', ...settings });

afterEach(() => sessionStorage.clear());

test('a component opens as the user has left it', () => {
  const shelf = open({ order: ['A', 'B'], savedOn: ['drop'] });
  shelf.order = ['B', 'A'];
  shelf.fireEvent('drop');
  // No event follows this change, and neither destroying the shelf nor saving afterwards may
  // overwrite what "drop" stored.
  shelf.order = ['never kept'];
  shelf.destroy();
  shelf.saveState();
  expect(open({ order: ['A', 'B'] }).order).toEqual(['B', 'A']);
  expect(open({ stateful: false, order: ['A', 'B'] }).order).toEqual(['A', 'B']);
});

test('listeners can refuse to keep a state, and to take it over', () => {
  const refuse = () => false;
  const shelf = open({ order: ['A'], listeners: { beforestatesave: refuse } });
  shelf.fireEvent('statechange');
  expect(stateStore.keys()).toEqual([]);
  // Written directly, because the refused save has left nothing to restore.
  stateStore.set('SHELF', { order: ['B'] });
  expect(open({ order: ['A'], listeners: { beforestaterestore: refuse } }).order).toEqual(['A']);
});
