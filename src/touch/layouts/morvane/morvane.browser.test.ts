import { beforeEach, expect, it, vi } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { utility } from '../../page/utility';
import { find, findAll, openLayout } from '../layoutFixture';
import './morvane';

const shown: object[] = [];
const closed = vi.fn();

class Shown {
  constructor(config: object) {
    shown.push(config);
  }
  show = () => {};
  close = closed;
}

beforeEach(() => {
  vi.restoreAllMocks();
  closed.mockClear();
  shown.length = 0;
  utility.closeHeaderPopup();
  openLayout('MORVANE');
  Object.assign(vq, { Dialog: Shown, Window: Shown });
});

it('the tiles lead to the workspaces by their addresses', () => {
  const tiles = findAll('.workspaceIconBlock');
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

it('the entries of the footer show dialogs, which their buttons close', () => {
  find('.warning').click();
  expect(shown).toMatchObject([
    { dialogType: 'WARNING', title: 'Warning', message: expect.stringContaining('confirm?') },
  ]);
  const { okHandler, cancelHandler } = shown[0] as Record<string, () => void>;
  okHandler?.();
  cancelHandler?.();
  expect(closed).toHaveBeenCalledTimes(2);
  find('#footerInnerScroller').classList.add('preventClickOnScroll');
  find('.error').click();
  expect(shown).toHaveLength(1);
});

it('a form comes in a window that fills the page, and ends with it', () => {
  const ended = vi.fn();
  const view = document.createElement('form');
  VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, class {} as never);
  const FormManager = vi.fn(
    class {
      getFormView = () => view;
      destroy = ended;
    },
  );
  vq.form = { FormManager } as never;
  find('.form4').click();
  expect(FormManager).toHaveBeenCalledWith({ formId: 'INITIAL_FORM' });
  expect(shown).toMatchObject([{ dialogType: 'WINDOW', dialogId: 'addContact', message: view }]);
  document.body.append(view);
  $(view).remove();
  expect(ended).toHaveBeenCalledOnce();
});

it('scripts open a dialog by plain values', () => {
  launchPopUp('FORM', 'id', 'wide', false, 'Title', 'Text', '200px', '300px', 'flip');
  expect(shown).toMatchObject([
    {
      dialogId: 'id',
      cssClass: 'wide',
      message: 'Text',
      dialogHeight: '300px',
      transition: 'flip',
    },
  ]);
});
