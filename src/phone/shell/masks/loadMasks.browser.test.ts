/*
 * Checks in a browser how the page's bar and the covers of elements come and go while requests and
 * waits overlap. The tests share one mask stack and the global options, so each must end its
 * waits, await its requests and restore what it has set. The check after each test fails if a
 * mask, a stack item or the page's flag is left.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { commands } from 'vitest/browser';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { options } from '#core/options';
import { ajax } from '#core/server/ajax';
import { $ } from '#kit/document/jquery';
import './loadMasks';
import { maskStack } from './maskStack';
import { maskTemplates } from './maskTemplates';

const masks = () => document.querySelectorAll('#CONTENT_DIV [data-item-id="load-mask"]').length;

/**
 * `complete` stands after the spread, so `more` cannot replace the callback that settles the
 * promise.
 */
const send = (more = {}) => new Promise((complete) => ajax({ url: '/waiting', ...more, complete }));

/** Makes a new jQuery set at each call, as views do. */
const list = () => $('#list');
const wait = () => VQLOADMASKMANAGER.initiateLoadMask(list(), '', list());
const endWait = () => VQLOADMASKMANAGER.hideLoadMask(list(), list());

beforeEach(() => {
  document.body.innerHTML = '<div id="CONTENT_DIV"><div id="list"><p>Order</p></div></div>';
});

afterEach(() => {
  expect([maskStack.getMaskStack(), maskStack.GLOBALMASKON, masks()]).toEqual([[], false, 0]);
});

it('requests share one bar, which goes with the last answer', async () => {
  await commands.answerRequests('/waiting', { body: '{}' });
  // The held answer keeps the second request open, so the end of the first must leave the bar in
  // place.
  await commands.answerRequests('/slow', { body: '{}', held: true });
  const first = send();
  const second = send({ url: '/slow' });
  expect(masks()).toBe(1);
  await first;
  expect(masks()).toBe(1);
  await commands.releaseAnswers('/slow');
  await second;
  expect(masks()).toBe(0);
  // A new bar appears only if the end of the last request has also reset `GLOBALMASKON`.
  const third = send();
  expect(masks()).toBe(1);
  await third;
});

it('an element stays covered until its last wait has ended', async () => {
  await commands.answerRequests('/waiting', { body: '{}' });
  // Business code gives the element itself.
  const [element] = list();
  // The bare element and the set of `wait` share one stack item, whose count goes from 0 to 1. The
  // first `endWait` brings it back to 0, and the second removes the cover.
  VQLOADMASKMANAGER.initiateLoadMask(element as never, '', element);
  wait();
  expect(list().children().first().attr('data-mask-id')).toMatch(/^mask-\d{1,4}$/);
  // The covered list lies within the content, so the request adds no bar and the number of masks
  // stays 1.
  const request = send();
  expect(masks()).toBe(1);
  endWait();
  expect(masks()).toBe(1);
  endWait();
  expect(list().children('[data-item-id="load-mask"]').length).toBe(0);
  await request;
});

it('shows no bar for requests that ask for none, and no cover when covers are off', async () => {
  await commands.answerRequests('/waiting', { body: '{}' });
  const request = send({ isGlobalMaskReq: false });
  options.loadMask.showWidgetLoadMask = false;
  wait();
  // The wait is on the stack although nothing is drawn, so `endWait` still finds an item to
  // remove.
  expect([masks(), maskStack.getMaskStack().length]).toEqual([0, 1]);
  endWait();
  options.loadMask.showWidgetLoadMask = true;
  await request;
});

it('takes the look that an application gives its covers', () => {
  maskTemplates.setWidgetLoadTemplate('<b>Wait</b>');
  wait();
  expect(list().find('.overlay-loader').html()).toBe('<b>Wait</b>');
  endWait();
  maskTemplates.setWidgetLoadTemplate('');
  expect(maskTemplates.getWidgetLoadTemplate()).toContain('<svg');
});
