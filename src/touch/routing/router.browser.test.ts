/*
 * Drives the router through the browser's address and history, and checks which workspaces open,
 * which windows close and when the question about logging out comes. A handler of "hashupdated"
 * records launches in `opened` and draws the workspace, because the router looks into the document
 * to tell whether a screen is there. The setup opens LISTS and then PANELS, so a test starts on
 * PANELS with LISTS one step behind. Address, history and router state carry over from test to
 * test, so changes have to settle before the next one begins.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { holdSteps } from '#kit/document/history/historySteps';
import type { HistoryStep } from '#kit/document/history/stepRules';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { launchState } from '#kit/layouts/launchState';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { utility } from '../page/utility';
import { enterAddress, HashManager, leaveAddress, onceFollowed } from './router';
import { settled, stepBack } from './routerFixture';

/** Records the workspaces that open, and draws them. */
const opened = vi.fn();
beforeAll(() =>
  CommManager.registerHandler('hashupdated', 'test', undefined, ({ WORKSPACE_ID, WIDGET_ID }) => {
    // The router also raises this event for a workspace that is already on show, with this flag
    // set. Counting those would report launches that don't happen.
    if (launchState.disableWSLaunch) return;
    opened([WORKSPACE_ID, WIDGET_ID].filter(Boolean).join('/'));
    show(WORKSPACE_ID);
  }),
);

/**
 * Draws what `isOnScreen` looks for: a container with this id that takes up space and has no
 * `.forceHide` inside. It replaces the whole body, so whatever a test has added goes too.
 */
function show(workspaceId: string): void {
  workspaceMetadata.setCurrentWorkspaceId(workspaceId);
  document.body.innerHTML = `<main id="${workspaceId}_WORKSPACE_CONTAINER">Text<p></p></main>`;
}

workspaceMetadata.setApplicationNodeStr({
  WORKSPACES: ['A', 'LISTS', 'PANELS', 'CARDS'].map((WORKSPACE_ID) => ({
    WORKSPACE_ID,
    WD_CHANNEL_ID: 'A',
  })),
});

const openings = () => opened.mock.calls.flat();
const removeForm = vi.fn();
/**
 * The global form container holds this same array, so it must be emptied in place and not
 * replaced.
 */
const forms: object[] = [];

async function open(pairs: Record<string, string>): Promise<void> {
  HashManager.setHash(pairs);
  await settled();
}

beforeEach(async () => {
  vi.restoreAllMocks();
  globalThis.WUXFORMCONTAINER = { formContList: forms, remove: removeForm } as never;
  utility.logoutUserWithPrompt = vi.fn();
  await open({ WORKSPACE_ID: 'LISTS' });
  await open({ WORKSPACE_ID: 'PANELS' });
  opened.mockClear();
  removeForm.mockClear();
});

afterEach(async () => {
  forms.length = 0;
  workspaceMetadata.setCardMasterScreen(false);
  // The next setup then begins with a real change of address, even after a test that ended on
  // LISTS.
  await open({ WORKSPACE_ID: 'END' });
});

it('writes every pair in its order, and reads them back', async () => {
  HashManager.setHash({ WORKSPACE_ID: 'A', WIDGET_ID: 'W', empty: '' });
  expect(location.hash).toBe('#WORKSPACE_ID=A&WIDGET_ID=W&empty=');
  expect(HashManager.getActive()?.url).toBe('WORKSPACE_ID=A&WIDGET_ID=W&empty=');
  expect(workspaceMetadata.getCurrentWorkspaceId()).toBe('A');
  // The address and the current workspace change at once, but the pairs follow with the browser's
  // report. `updateHash` adds to those pairs, so it has to come after the wait.
  expect(HashManager.getHashData().WORKSPACE_ID).toBe('PANELS');
  await settled();
  HashManager.updateHash({ WIDGET_ID: 'V' });
  await settled();
  expect({ ...HashManager.getHashData() }).toEqual({
    WORKSPACE_ID: 'A',
    WIDGET_ID: 'V',
    empty: '',
  });
  expect(openings()).toEqual(['A/W', 'A/V']);
  // A value ends at a second "=", so "a=b=c" gives "b". A name without "=" has no value.
  expect({ ...HashManager.getArgHashData('#a=b=c&d') }).toEqual({ a: 'b', d: undefined });
  expect(HashManager.isWorkspaceChange()).toBe(false);
});

it('a step back opens the workspace before, and asks whether to log out', async () => {
  await stepBack();
  expect(location.hash).toBe('#WORKSPACE_ID=LISTS');
  expect(openings()).toEqual(['LISTS']);
  expect(utility.logoutUserWithPrompt).toHaveBeenCalledOnce();
  await open({ WORKSPACE_ID: 'PANELS' });
  expect(openings()).toEqual(['LISTS', 'PANELS']);
});

it('one press of the back key asks one question', async () => {
  const ask = vi.fn<(step: HistoryStep) => boolean>().mockReturnValueOnce(true);
  // The holder stays registered for the tests after this one. Once its single true is used up, the
  // mock returns undefined, which the comparison turns into false, so later steps pass.
  holdSteps((step) => ask(step) === true);
  await stepBack();
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=PANELS');
  // Takes the held step after all. The user has agreed to it by then, so `askToLogOut` leaves out
  // its own question.
  ask.mock.lastCall?.[0].goOn();
  await expect.poll(openings).toEqual(['LISTS']);
  expect(utility.logoutUserWithPrompt).not.toHaveBeenCalled();
});

it('an open form keeps the user where it is', async () => {
  // The router asks just whether the list is empty, so a bare object counts as an open form.
  forms.push({});
  const told = vi.fn();
  CommManager.registerHandler('backhashchange', 'test', undefined, told);
  history.back();
  await expect.poll(() => told.mock.calls.length).toBe(1);
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=PANELS');
  expect(openings()).toEqual([]);
  expect(removeForm).not.toHaveBeenCalled();
  expect(utility.logoutUserWithPrompt).not.toHaveBeenCalled();
});

it('a way back that the app takes itself brings no question', async () => {
  utility.navigateToPrev();
  await expect.poll(openings).toEqual(['LISTS']);
  // The mark covers a single change. If it stayed true, the user's next step back would count as
  // the app's own.
  expect(globalThis.innerDocClick).toBe(false);
  expect(utility.logoutUserWithPrompt).not.toHaveBeenCalled();
});

it('an address that changes and returns at once keeps nobody waiting', async () => {
  const { hash } = location;
  location.hash = '#WORKSPACE_ID=LISTS';
  // Registered while the address is ahead of the router, so the callback has to wait. The report
  // of LISTS is skipped, as its URL is no longer the current one, and the second report must
  // release the callback.
  const followed = new Promise<void>((resolve) => onceFollowed(resolve));
  location.hash = hash;
  await followed;
  expect(openings()).toEqual([]);
});

it('the screen that the address names opens again unless it is there and whole', async () => {
  await open({ WORKSPACE_ID: 'PANELS' });
  expect(openings()).toEqual([]);
  // Puts another workspace on the screen behind the router's back. The address stays the same, so
  // just the look into the document can tell that PANELS is gone.
  show('LISTS');
  await open({ WORKSPACE_ID: 'PANELS' });
  expect(openings()).toEqual(['PANELS']);
  document.querySelector('p')?.classList.add('forceHide');
  await open({ WORKSPACE_ID: 'PANELS' });
  expect(openings()).toEqual(['PANELS', 'PANELS']);
});

it('a place in a text is no screen, and the browser stays there', async () => {
  // The margin puts the target far below the first screenful. A scroll position above 1000 at the
  // end shows that restoring the address hasn't moved the browser back up.
  document.body.insertAdjacentHTML('beforeend', '<p id="prices" style="margin: 3000px 0">40</p>');
  const { hash } = location;
  location.hash = '#prices';
  await expect.poll(() => location.hash).toBe(hash);
  await settled();
  expect(openings()).toEqual([]);
  expect(scrollY).toBeGreaterThan(1000);
});

const popup = (id: string, holdsForm = false) => ({ id, close: vi.fn(), holdsForm });

// The number says how often the router calls `close`: once for the back key, and not at all for a
// window that reports its own closing through `leaveAddress`.
it.each([
  ['the back key closes', stepBack, 1],
  [
    'that closes by itself',
    async () => {
      leaveAddress('D');
      await settled();
    },
    0,
  ],
])('a window %s leaves the screen as it was', async (_, close, closings) => {
  // A card has opened this workspace, so the address doesn't name it.
  show('CARDS');
  const before = location.hash;
  const dialog = popup('D');
  enterAddress(dialog);
  // `enterAddress` names the workspace it finds on the screen, not the one in the address before,
  // which is still PANELS.
  expect(location.hash).toBe('#WORKSPACE_ID=CARDS&POPUP_ID=D');
  await settled();
  await close();
  expect(location.hash).toBe(before);
  expect(dialog.close).toHaveBeenCalledTimes(closings);
  expect([openings(), removeForm.mock.calls]).toEqual([[], []]);
  expect(utility.logoutUserWithPrompt).not.toHaveBeenCalled();
  // The window's entry must be behind the user now: one more step leads from PANELS to LISTS.
  await stepBack();
  expect(openings()).toEqual(['LISTS']);
});

it('one step back closes one window and at most one form', async () => {
  const [lower, upper] = [popup('LOWER', true), popup('UPPER', true)];
  enterAddress(lower);
  await settled();
  enterAddress(upper);
  await settled();
  await stepBack();
  expect(location.hash).toBe('#WORKSPACE_ID=PANELS&POPUP_ID=LOWER');
  // Both windows hold a form, but the step from UPPER to LOWER may remove just one.
  expect([lower.close, upper.close, removeForm].map(({ mock }) => mock.calls.length)).toEqual([
    0, 1, 1,
  ]);
  // The counts add up: leaving PANELS closes the lower window as well, and removes the second
  // form.
  await open({ WORKSPACE_ID: 'LISTS' });
  expect([lower.close, removeForm].map(({ mock }) => mock.calls.length)).toEqual([1, 2]);
});

// The flag decides whether the browser has reported the window's address before the window closes.
// In both cases the way back from that address is still under way when LISTS is opened, and must
// not undo it.
it.each([
  ['a window', true],
  ['a window that has just opened', false],
])('what opens in the turn in which %s closes holds', async (_, isReported) => {
  enterAddress(popup('D'));
  if (isReported) await settled();
  leaveAddress('D');
  HashManager.setHash({ WORKSPACE_ID: 'LISTS' });
  await settled();
  expect(location.hash).toBe('#WORKSPACE_ID=LISTS');
  expect(openings()).toEqual(['LISTS']);
  // A single step reaches PANELS, so no entry of the closed window is left between the two.
  await stepBack();
  expect(openings()).toEqual(['LISTS', 'PANELS']);
});

it('a window that opens when another one closes stays', async () => {
  enterAddress(popup('D'));
  await settled();
  leaveAddress('D');
  const next = popup('NEXT');
  enterAddress(next);
  await settled();
  expect(location.hash).toBe('#WORKSPACE_ID=PANELS&POPUP_ID=NEXT');
  expect(next.close).not.toHaveBeenCalled();
  await stepBack();
  expect(next.close).toHaveBeenCalledOnce();
  expect(openings()).toEqual([]);
});

it('an address that a link opens while a window closes is followed', async () => {
  enterAddress({ id: 'POPUP', close: vi.fn() });
  await settled();
  const openLink = () => {
    location.hash = 'WORKSPACE_ID=A';
  };
  // Runs in the same "popstate" as the router's listener, which puts its work off to a timeout. By
  // then the address already names A, and the router must follow that instead of the entry it went
  // back to.
  addEventListener('popstate', openLink, { once: true });
  leaveAddress('POPUP');
  await settled();
  expect([openings(), location.hash]).toEqual([['A'], '#WORKSPACE_ID=A']);
  await open({ WORKSPACE_ID: 'CARDS' });
  expect(openings()).toEqual(['A', 'CARDS']);
});

it('an address that replaces that of a closing window keeps nobody waiting', async () => {
  enterAddress({ id: 'POPUP', close: vi.fn() });
  await settled();
  leaveAddress('POPUP');
  location.hash = '';
  // `replaceState` fires no "hashchange", and the one for the empty address no longer matches the
  // current URL when it comes. The router must stop waiting without either.
  history.replaceState(history.state, '', '#WORKSPACE_ID=PANELS');
  await settled();
  await open({ WORKSPACE_ID: 'CARDS' });
  expect(openings().at(-1)).toBe('CARDS');
});

it('shows an element that a script names, and steps back from one that is missing', async () => {
  document.body.insertAdjacentHTML('beforeend', '<div id="P" data-role="popup">Text</div>');
  const element = document.querySelector('#P') as HTMLElement;
  await open({ WORKSPACE_ID: 'PANELS', POPUP_ID: 'P' });
  expect(element.offsetHeight).toBeGreaterThan(0);
  await open({ WORKSPACE_ID: 'PANELS' });
  expect(element.offsetHeight).toBe(0);
  // Not `open`, because the address doesn't stay: no element has this id, so the router goes back
  // to PANELS by itself.
  HashManager.setHash({ WORKSPACE_ID: 'PANELS', POPUP_ID: 'MISSING' });
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=PANELS');
  expect(openings()).toEqual([]);
});

it.each([
  ['a part of the screen', '<div id="SHOWN">Text</div>'],
  ['a text', cleanMarkup('<div id="SHOWN" data-role="popup">Text</div>')],
])('a link neither hides nor lifts %s', async (_, markup) => {
  document.body.insertAdjacentHTML('beforeend', markup);
  const element = document.querySelector('#SHOWN') as HTMLElement;
  const state = () => [element.offsetHeight, element.className, openings()];
  const before = state();
  // Sets the address as a link would. Unlike `setHash`, this doesn't pass through `noteName`, so
  // the element must stay as it is, whatever its role.
  location.hash = '#WORKSPACE_ID=PANELS&POPUP_ID=SHOWN';
  await settled();
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=PANELS');
  expect(state()).toEqual(before);
});
