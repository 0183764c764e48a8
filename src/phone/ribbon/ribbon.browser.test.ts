/*
 * Draws a ribbon from sample tabs into an emptied page before each test, then checks its markup,
 * its tabs and its toggle buttons with native clicks. The state is read back from classes on the
 * page, while one shared mock handler counts the button taps.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { VGH } from '#core/registries/globalHandlers';
import { $ } from '#kit/document/jquery';
import { Ribbon } from './ribbon';
import type { RibbonPart } from './ribbonParts';

const chart = (name: string): RibbonPart => ({ name, dpnk: name, cssClass: `icon-${name}` });
const elements: RibbonPart[] = [
  { elemType: 'combo', id: 'font', valueOptions: [{ text: '<i>Arial</i>', value: 'A' }] },
  { elemType: 'icon', dpnk: '<b>Undo</b>', attr: [{ 'data-do': 'undo' }] },
  { elemType: 'btngrp', id: 'one', dpnk: 'Chart', valueOptions: [chart('bar'), chart('pie')] },
  {
    elemType: 'btngrp',
    id: 'many',
    mutliSelectAllowed: true,
    valueOptions: [chart('x'), chart('y')],
  },
  { elemType: 'text', id: 'size', placeholder: 'Size', label: { text: 'Size' } },
];
const tabs = [
  {
    dpnk: 'Edit',
    isActive: true,
    groups: [{ dpnk: 'Text', groups: [{ elements: [] }], elements }],
  },
  { dpnk: '<b>View</b><img src="x.png" onerror="bad()">', groups: [] },
];

const toggled = vi.fn();
/**
 * Gives the index of the active tab's content, or -1 if none is active.
 */
const shownTab = () =>
  $('.tab-data')
    .get()
    .findIndex((tab) => tab.classList.contains('active'));
const active = () =>
  $('.activeBtn')
    .get()
    .map(({ dataset }) => dataset.name);
const tap = (selector: string) => ($(selector)[0] as HTMLElement).click();

beforeEach(() => {
  // The mock outlives each test, so earlier taps would otherwise add to the count.
  toggled.mockClear();
  VGH.registerHandler('toggle-button-click', toggled);
  $('body').html('<div id="ribbon"></div>');
  new Ribbon({ ribbonData: { tabs, renderAt: '#ribbon' } }).render();
});

it('draws each kind of part in its group', () => {
  expect(
    $('#ribbon')
      .children()
      .get()
      .map(({ className }) => className),
  ).toEqual(['rightinbtn', 'tab-head', 'ribbon-ui']);
  // The text of an option stays literal, whereas `dpnk` of an icon is drawn as markup and loses
  // its tags in the tooltip.
  expect($('#font option').text()).toBe('<i>Arial</i>');
  expect($('.icon-btn-text b').prop('outerHTML')).toBe('<b>Undo</b>');
  expect($('.icon-btn-text').attr('data-original-title')).toBe('Undo');
  expect($('[data-do="undo"]')).toHaveLength(1);
  expect($('.inner.no-title > h3').first().text()).toBe('');
  expect($('label[for="size"] + input[type="text"]').attr('placeholder')).toBe('Size');
  // The image stays, but its `onerror` must be gone.
  expect($('.tab-head li').last().children().html()).toBe(
    '<b>View</b><img src="x.png" referrerpolicy="no-referrer">',
  );
});

it('a tap on a head shows its tab, whatever the head is made of', () => {
  expect(shownTab()).toBe(0);
  tap('.tab-head b');
  expect(shownTab()).toBe(1);
  // This hits the bar around the heads, so the second tab stays.
  tap('.tab-head');
  expect(shownTab()).toBe(1);
});

it('buttons are active alone or together, and each tap is told once', () => {
  // Drawing again into the same element must not double the handlers: five taps still make five
  // calls.
  new Ribbon({ ribbonData: { tabs, renderAt: '#ribbon' } }).render();
  tap('[data-name="bar"]');
  tap('[data-name="pie"]');
  expect(active()).toEqual(['pie']);
  tap('[data-name="x"]');
  tap('[data-name="y"]');
  // A second tap on `pie` switches it off, which leaves its group without an active button.
  tap('[data-name="pie"]');
  expect(active()).toEqual(['x', 'y']);
  expect(toggled).toHaveBeenCalledTimes(5);
});
