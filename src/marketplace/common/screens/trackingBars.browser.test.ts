/*
 * Draws one shipment bar in a real browser and compares the classes and delays of its parts, then
 * the inline style of the first circle.
 */
import { expect, it } from 'vitest';
import { zav } from '../zav';
import './trackingBars';

it('each step of a bar lights up once, in its turn and as far as it has come', () => {
  // The step with the empty value has no state and stays bare, but still uses up the fifth delay.
  // The sixth step has position 5, and 5 % 5 is 0, so it starts again at 0.1s.
  const steps = ['3', '2', '1', '0', '', '3'].map((done) => `<li data-done="${done}">Sent</li>`);
  document.body.innerHTML = `<ul class="myshipmentorder-status">${steps.join('')}</ul>`;
  zav.enableWowShipmentTracking();
  // Neither this repeat nor the product call may change the bar: the steps have their circles by
  // now, and products use another list class.
  zav.enableWowShipmentTracking();
  zav.enableWowProductTracking();
  const parts = [...document.querySelectorAll('li')].map((step) =>
    [...step.children].map((part) => {
      const { wowDelay = '' } = (part as HTMLElement).dataset;
      return `${part.className} ${wowDelay}`.trim();
    }),
  );
  const state = 'myshipmentorder';
  expect(parts).toEqual([
    [`wow staline ${state}-done .15s`, `wow staround ${state}-done 0.1s`, ''],
    ['wow staline 1s', `wow staround ${state}-progress .9s`, ''],
    [`wow staline ${state}-limit 2s`, `wow staround ${state}-limit 1.7s`, ''],
    ['wow staline 2.8s', 'wow staround 2.8s', ''],
    [],
    [`wow staline ${state}-done .15s`, `wow staround ${state}-done 0.1s`, ''],
  ]);
  const [circle] = document.querySelectorAll<HTMLElement>('.staround');
  expect([circle?.style.animationDelay, circle?.style.animationDuration]).toEqual(['0.1s', '0.2s']);
});
