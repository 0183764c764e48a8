/*
 * Checks where the focus goes when a later screen opens, and that the title names the screen. The
 * title is restored after each case, since the document outlives it.
 */
import { afterEach, expect, it } from 'vitest';
import { $ } from '../jquery';
import { announceScreen } from './announceScreen';

const appName = document.title;

afterEach(() => {
  document.title = appName;
});

const focused = () => document.activeElement?.id;

it.each([
  ['the menu that led there', 'menu', 'heading'],
  ['a field of the screen', 'field', 'field'],
  ['a window over the page', 'window', 'window'],
])('the heading of a new screen takes the focus from %s, or leaves it there', (_, from, to) => {
  // The empty first heading must be passed over, and the spaces around the name must not reach the
  // title.
  document.body.innerHTML = `
    <button id="menu">Menu</button><h1></h1>
    <main id="applicationContainer"><h1 id="heading"> Orders </h1><input id="field"></main>
    <div role="dialog"><button id="window">Close</button></div>`;
  // The first one belongs to the start of the page.
  announceScreen();
  $(`#${from}`).trigger('focus');
  announceScreen();
  expect([focused(), document.title]).toEqual([to, `Orders - ${appName}`]);
});
