/*
 * Checks the MORVANE layout in a real browser: its published settings, the tiles, the side panel,
 * and the dialogs opened from the footer or by scripts. Each test starts from a screen freshly
 * opened by the fixture, and those that read a dialog's content or size first wait until it has
 * text.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import '../../windows/dialog/dialog';
import { find, findAll, openLayout } from '../layoutFixture';
import '../touchLayouts';
import './footer';
import './masters';

interface Named {
  component: new () => object;
}

const dialog = () => find('.page-dialog.in');
/**
 * Polls because the content may arrive after the tap. Both a missing dialog and an empty one count
 * as not yet open.
 */
const opened = () => expect.poll(() => dialog()?.textContent).toBeTruthy();

beforeEach(() => {
  vi.restoreAllMocks();
  $('#app').remove();
  openLayout('MORVANE');
});

it('a server script can read the settings of a layout', () => {
  const { card, morvane } = (vq as unknown as { applnlayout: Record<string, Named> }).applnlayout;
  // A layout that was not published stays undefined here and fails the comparison, instead of
  // throwing at new.
  expect([card, morvane].map((layout) => layout && new layout.component())).toMatchObject([
    { appDockEnabled: true, landingPage: { component: 'CARDMASTER' } },
    { appDockEnabled: false, landingPage: { component: 'morvane-sample-landing-page' } },
  ]);
});

it('the tiles lead to the workspaces by their addresses', () => {
  const tiles = findAll('.workspaceIconBlock');
  // The tags of the second name must appear as literal text, and the nameless workspace still gets
  // a tile.
  expect(tiles.map((tile) => tile.textContent.trim())).toEqual([
    'Lists',
    '<i>Payments</i>',
    'Windows',
    'Widgets',
    'Sales charts',
    '',
  ]);
  tiles[4]?.click();
  expect(vq.HashManager?.setHash).toHaveBeenCalledWith({ WORKSPACE_ID: 'WS_4' });
});

it('buttons open the side panel in different ways', () => {
  find('[data-transitionType="push"]').click();
  expect(find('#panelPageContainer').dataset.display).toBe('push');
  expect(findAll('#panelPageMenu button')).toHaveLength(6);
});

it('the entries of the footer show dialogs, which their buttons close', async () => {
  // A double click sends two clicks, yet only one dialog may result.
  await userEvent.dblClick(find('.warning'));
  expect(findAll('.page-dialog')).toHaveLength(1);
  await opened();
  expect(dialog().textContent).toContain('Do you want to confirm?');
  findAll('.page-dialog button')[0]?.click();
  // Checked without waiting, so the click must close the dialog at once.
  expect(dialog()).toBeUndefined();
});

it('a form comes in a window that fills the page, and ends with it', async () => {
  const destroy = vi.fn();
  const view = Object.assign(document.createElement('form'), { textContent: 'Name' });
  // A class, so that the mock can be called with new. It hands out the view and the spy that the
  // test checks.
  const FormManager = vi.fn(
    class {
      getFormView = () => view;
      destroy = destroy;
    },
  );
  vq.form = { FormManager } as never;
  find('.form4').click();
  expect(FormManager).toHaveBeenCalledWith({ formId: 'INITIAL_FORM' });
  await opened();
  expect(dialog().contains(view)).toBe(true);
  expect(dialog().offsetHeight).toBe(innerHeight);
  // The form must live as long as its window: destroy runs only after the button closes it, and
  // just once.
  expect(destroy).not.toHaveBeenCalled();
  findAll('.page-dialog button')[0]?.click();
  expect(destroy).toHaveBeenCalledOnce();
});

it('scripts open a dialog by plain values', async () => {
  launchPopUp('FORM', 'D', 'wide', false, 'Title', 'Text', '200px', '320px', 'flip');
  await opened();
  const { id, offsetWidth, offsetHeight } = dialog();
  // The sizes passed as '200px' and '320px' must be the measured outer size, borders included.
  expect([id, offsetWidth, offsetHeight]).toEqual(['D', 200, 320]);
  expect(dialog().classList).toContain('wide');
});
