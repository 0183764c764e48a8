/*
 * Opens each touch layout in a real browser and checks its header, footer, side panel and
 * workspace strip by what is visible and what a click does. Layouts come from the fixture's
 * openLayout. Some tests replace methods of the shared utility object or spy on the workspace
 * holder, so mocks are restored before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { utility } from '../../page/utility';
import { find, findAll, openLayout } from '../layoutFixture';
import '../tab/tabHeader';
import { registerTouchLayout } from '../touchLayouts';

const title = () => find('[data-item-id="vq-ws-title"]')?.textContent;
/**
 * Something closed takes no space and has a height of 0, so this needs a real layout with the
 * styles loaded.
 */
const isOpen = (selector: string) => find(selector).offsetHeight > 0;

beforeEach(() => {
  vi.restoreAllMocks();
  // An open header popup would otherwise carry over into the next test.
  utility.closeHeaderPopup();
});

it.each([
  ['CARD', 'navigation_button landing_page userImage logout', true, false],
  ['EXCARD', 'navigation_button userImage logout', true, false],
  ['APP', 'userImage logout', true, true],
  ['TABLETOP', 'userImage logout', true, true],
  ['MENU', 'navigation_button userImage logout', true, false],
  ['TAB', 'navigation_button userImage home preference logout', false, true],
])('%s has the controls %s', (layout, controls, hasFooter, hasStrip) => {
  openLayout(layout);
  // Takes the name behind "default_" from each button's classes, so "default_landing_page" gives
  // "landing_page". The names are compared in document order, so the order of the buttons counts
  // too.
  const found = findAll('#HEADER_DIV .vq-head-button').map(
    ({ className }) => /default_(\w+)/.exec(className)?.[1],
  );
  expect(found.join(' ')).toBe(controls);
  expect(isOpen('#FOOTER_DIV')).toBe(hasFooter);
  expect(findAll('.full_continer')).toHaveLength(hasStrip ? 1 : 0);
  // Nothing may stick out sideways, or the page would be wider than the window.
  expect(document.documentElement.scrollWidth).toBe(innerWidth);
  expect(find('#HEADER_DIV').dataset).toMatchObject({ position: 'fixed', tapToggle: 'false' });
});

it('the side panel leads to a workspace by its address, and closes', () => {
  openLayout('CARD');
  expect(isOpen('#panelPageContainer')).toBe(false);
  find('.default_navigation_button').click();
  expect(isOpen('#panelPageContainer')).toBe(true);
  const entries = findAll('#panelPageMenu [data-itemtype="workspaceid"]');
  // The tags show up as text, which proves that a workspace's name is escaped and not read as
  // markup.
  expect(entries[1]?.textContent).toBe('<i>Payments</i>');
  entries[1]?.click();
  // The panel's menu sets the address, whereas a tap on a card switches the workspace without it.
  expect(vq.HashManager?.setHash).toHaveBeenCalledWith({ WORKSPACE_ID: 'WS_1' });
  expect(isOpen('#panelPageContainer')).toBe(false);
});

it('the header names the workspace on screen, and leads back to the cards', () => {
  openLayout('CARD');
  expect(title()).toBe('App');
  findAll('.workspaceIconBlock')[1]?.click();
  // The cards are gone once a workspace is open, and the landing page control brings all six back.
  expect([title(), findAll('.workspaceIconBlock')]).toEqual(['<i>Payments</i>', []]);
  find('.default_landing_page').click();
  expect([title(), findAll('.workspaceIconBlock').length]).toEqual(['App', 6]);
});

// Both layouts have a strip, but only APP marks the open workspace in it.
it.each([
  ['APP', ['WS_1']],
  ['TAB', []],
])('%s names the open workspace, and marks %j in its strip', (layout, marked) => {
  openLayout(layout);
  findAll('.data_workspace_label')[1]?.click();
  expect(title()).toBe('<i>Payments</i>');
  const entries = findAll('.iconblock[aria-current="page"]');
  expect(entries.map(({ dataset }) => dataset.itemId)).toEqual(marked);
});

it.each(['TAB', 'APP'])(
  'the strip of %s opens a workspace, but not at the end of a swipe',
  async (layout) => {
    openLayout(layout);
    const open = vi.spyOn(workspaceMetadata.getWorkspaceManager() as never, 'wsSelectionHandler');
    const labels = findAll('.data_workspace_label');
    expect(labels.map((label) => label.textContent).slice(-2)).toEqual(['Sales charts', 'WS_5']);
    const strip = find('.full_continer');
    // The strip has to be wider than its box, otherwise there would be nothing to swipe.
    expect(strip.scrollWidth).toBeGreaterThan(strip.clientWidth);
    // This class stands for the end of a swipe, during which a click on a label must not open
    // anything.
    strip.classList.add('preventClickOnScroll');
    labels[5]?.click();
    expect(open).not.toHaveBeenCalled();
    strip.classList.remove('preventClickOnScroll');
    await userEvent.dblClick(labels[5] as HTMLElement);
    // The double click brings two clicks on the label, but the workspace may be opened only once.
    expect(open).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ WORKSPACE_ID: 'WS_5' }));
  },
);

it.each(['APP', 'TABLETOP'])('the footer of %s builds the dock of a server script', (layout) => {
  // A mock around a class can be called with new and records its arguments and instances. It has
  // to be registered before the layout opens, as the footer creates the dock then.
  const Dock = vi.fn(class {});
  VLCR.registerCmp({ COMP_TYPE: 'APPDOCK' }, Dock);
  openLayout(layout);
  expect(Dock.mock.calls).toEqual([[{ parent: '#FOOTER_DIV', homeButton: false }, undefined]]);
  expect(workspaceMetadata.getAppDock()).toBe(Dock.mock.instances[0]);
});

it('a landing page may show a banner instead of the cards', () => {
  // The layout names a landing page other than CARDMASTER, so an image is expected where the cards
  // would be.
  registerTouchLayout('BANNER', { header: 'cardheader', landingPage: 'sample-landing-page' });
  openLayout('BANNER');
  expect(findAll('#_WORKSPACE_CONTAINER img')).toHaveLength(1);
  expect(findAll('.workspaceIconBlock')).toEqual([]);
});

it('the controls of the user work wherever they stand, but not in a text, and a double tap counts once', async () => {
  openLayout('TAB');
  vq.showPreferences = vi.fn();
  utility.logoutUserWithPrompt = vi.fn();
  utility.navigateToPrev = vi.fn();
  await userEvent.dblClick(find('.default_preference'));
  find('.default_logout').click();
  // The text carries the class of the logout control. Its click must not count, so the single
  // logout expected below comes from the real button.
  const text = cleanMarkup('<b id="bait" class="default_logout">Text</b>');
  find('#app').insertAdjacentHTML('beforeend', text);
  find('#bait').click();
  expect(vq.showPreferences).toHaveBeenCalledOnce();
  expect(utility.logoutUserWithPrompt).toHaveBeenCalledOnce();
  // The popup is added only now, because the control looks for it at the moment of the click.
  find('#app').insertAdjacentHTML('beforeend', '<div id="popupUserImg" data-role="popup">Me</div>');
  // The click lands on the image inside the control, and the listener has to find the control
  // around it.
  find('.default_userImage img').click();
  expect(isOpen('#popupUserImg')).toBe(true);
});

it('from the requests of a user the navigation leads back', () => {
  openLayout('TAB');
  utility.navigateToPrev = vi.fn();
  // Stands in for an open request page, for which the navigation button goes back instead of
  // opening the panel.
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('ADDITIONAL_REQUEST');
  find('.default_navigation_button').click();
  expect(utility.navigateToPrev).toHaveBeenCalledOnce();
  expect(find('.default_navigation_button').classList).toContain('default_back');
  expect(isOpen('#panelPageContainer')).toBe(false);
  find('.data_workspace_label').click();
  // Opening a workspace from the strip has to take away the mark that the click on the navigation
  // button set.
  expect(find('.default_navigation_button').classList).not.toContain('default_back');
});
