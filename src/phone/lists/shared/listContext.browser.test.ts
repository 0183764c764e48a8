import { expect, it, vi } from 'vitest';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { ListContext } from './listContext';

it('a view of a script offers the actions for its records, and its handlers get a copy', () => {
  const parent = {};
  const child_nodes = ['SEND', 'DROP'].map((id) => ({ menu_id: id, display_key_nm: id }));
  const viewMD = { FLD_CONTEXT_ACTION_IND: 'Y' } as const;
  const context = new ListContext({ contextMenu: [{ child_nodes }], viewMD, parent });
  const parcel = { NO: 'N-1' };
  const send = vi.fn(({ record }) => {
    if (record) record.data.NO = 'changed';
  });
  VMHR.registerHandler('SEND', send);
  const menu = $('<div>').html(vq.util.getContextMenuHtml('', { context })).appendTo('body');
  context.contextAppClick(menu, parcel);
  menu.find('[data-context-id="SEND"]')[0]?.click();
  context.triggerEvent(parcel, 'SEND');
  context.triggerEvent(parcel, 'DROP');
  context.triggerEvent(undefined, 'SEND');
  expect(parcel.NO).toBe('N-1');
  expect(send.mock.calls).toEqual([
    [expect.objectContaining({ scope: parent })],
    [expect.objectContaining({ scope: parent })],
    [{}],
  ]);
});
