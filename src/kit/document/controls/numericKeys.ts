import { $ } from '../jquery';

declare global {
  interface JQuery {
    /** Limits the fields to digits, and to the keys that move and delete. */
    ForceNumericOnly(): this;
  }
}

const backspaceKey = 8;
const tabKey = 9;
const deleteKey = 46;

const isBetween = (key: number, first: number, last: number) => key >= first && key <= last;

const isAllowed = (key: number): boolean =>
  [backspaceKey, tabKey, deleteKey].includes(key) ||
  isBetween(key, 37, 40) ||
  isBetween(key, 48, 57) ||
  isBetween(key, 96, 105);

$.fn.ForceNumericOnly = function () {
  return this.on('keydown', (event) => isAllowed(event.charCode || event.keyCode));
};
