import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../responsive/collapse';
import '../responsive/dropDowns';
import { noteForeignParts } from './foreignParts';

const menus = `
  <button data-toggle="collapse" data-target=".collapse">More</button><p class="collapse">Notices</p>
  <div class="dropdown"><a href="#" class="dropdown-toggle">Reports</a>
    <ul class="dropdown-menu"><li><a href="#">This year</a></li></ul></div>`;

it("the menus of another firm's page are left to that firm's scripts, whenever they have come", async () => {
  document.body.innerHTML = `<nav></nav><div><aside></aside><main>${menus}</main></div>`;
  noteForeignParts([...document.querySelectorAll('main')]);
  for (const other of document.querySelectorAll('nav, aside')) other.innerHTML = menus;
  // The app adds its windows at the end of the page.
  document.body.append(document.createElement('section'));
  for (const own of document.querySelectorAll('section')) own.innerHTML = menus;
  const opened: Record<string, string[]> = {};
  for (const part of document.querySelectorAll('nav, aside, main, section')) {
    const toggles = part.querySelectorAll<HTMLElement>('button, .dropdown-toggle');
    for (const toggle of toggles) toggle.click();
    if (part.matches('nav')) {
      toggles[1]?.focus();
      await userEvent.keyboard('{ArrowDown}');
    }
    opened[part.localName] = [...part.querySelectorAll('.in, .open')].map((one) => one.localName);
  }
  const both = ['p', 'div'];
  expect(opened).toEqual({ nav: [], aside: [], main: both, section: both });
});
