/*
 * Checks the chart as code on a page uses it: finding nodes by text, adding and attaching them
 * through handles, and opening a menu. Each test starts with the same two structures in an element
 * of its own. No request is involved, so results can be read right after a call.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import '../../toolkit/menu/menu';
import '../../windows/dialog';
import { create } from '../../toolkit/base/component';
import type { MenuLike } from '../../toolkit/menu/menuTypes';
import { type NodeRecord, valueIn } from './nodes/orgNode';
import { NodeHandle, OrgViewInterface } from './orgViewInterface';

const record = (NAME: string, ...children: NodeRecord[]) => ({ text: { NAME }, children });

let place: HTMLElement;
let chart: OrgViewInterface;

beforeEach(() => {
  place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => place.remove());
  chart = new OrgViewInterface();
  chart.setOuterDiv(place);
  chart.setNodeTextFormator((data) => valueIn(data, 'NAME'));
  chart.setNodeID('10');
  // Ids count from 10, each node before those below it: A is 10, B 11, the Store under B 12, the
  // Store under A 13, and C 14.
  chart.addChart([record('A', record('B', record('Store')), record('Store')), record('C')]);
});

/**
 * Meant for names that occur once, since several matches come back as a list and none as null.
 */
const one = (name: string) => chart.getNodeId(name) as NodeHandle;
const names = () => [...place.querySelectorAll('.node')].map(({ textContent }) => textContent);

/** Closes the message on show, and returns its text. */
function message(): string | undefined {
  // Without a dialog the result is undefined. Closing the dialog keeps the next call from reading
  // the same message again.
  const dialog = document.querySelector('dialog');
  const text = dialog?.querySelector('.vq-window-text')?.textContent ?? undefined;
  dialog?.querySelector<HTMLElement>('.vq-button')?.click();
  return text;
}

test('code finds nodes by their texts', () => {
  expect(chart.getNodeId('Store')).toEqual([{ id: 12 }, { id: 13 }]);
  // Below A only its direct children count, so the Store under B is left out.
  expect(chart.getNodeId({ text: 'Store' }, one('A'))).toEqual({ id: 13 });
  // `getNodeId` needs the whole text, whereas `locate` also finds a part of it.
  expect(chart.getNodeId('Stor')).toBeNull();
  expect(chart.locate('or')).toEqual([{ id: 12 }, { id: 13 }]);
});

test('code adds nodes and structures, and what is not possible is told', () => {
  chart.addNode(record('D'), one('C'));
  expect(names()).toEqual(['A', 'B', 'Store', 'Store', 'C', 'D']);
  // D stands below C and is refused. C, the head of its structure, can be attached further down.
  chart.attachNode(one('D'), one('A'));
  expect(message()).toBe('attachment not possible');
  chart.attachNode(one('A'), one('B'));
  expect(message()).toBe('can not be attached to the same structure');
  expect(names()).toEqual(['A', 'B', 'Store', 'Store', 'C', 'D']);
  // Ids that come from the page are texts.
  chart.attachNode(new NodeHandle('10'), new NodeHandle('11'));
  expect(message()).toBe('can not be attached to the same structure');
  chart.attachNode(one('C'), one('A'));
  expect(message()).toBeUndefined();
  expect(place.querySelector('#arrow14')).not.toBeNull();
});

test('a menu opens on each node, and has its values', () => {
  const menu = create({ items: [{ text: 'Call' }] }, 'menu') as MenuLike;
  onTestFinished(() => menu.destroy());
  // Setting the menu redraws the nodes, which gives B the part with the id `context11`.
  chart.configureChart({ nodeContextMenu: menu });
  place.querySelector<HTMLElement>('#context11')?.click();
  expect([menu.isVisible(), menu.data]).toEqual([true, { NAME: 'B' }]);
});
