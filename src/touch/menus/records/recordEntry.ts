import { plainText } from '#core/dialogs/plainText';
import { runSafely } from '#core/log/runSafely';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { closePopup, isPopupOpen, onceClosed } from '../../page/popup/popup';
import { viewsModel } from '../viewsModel';

/** "button" is for a menu with a place of its own on the page. */
export type EntryStyle = 'icon' | 'button';

export interface MenuSubject {
  viewId: string;
  /** Is the data of a row or a node, or its id. */
  record: unknown;
}

function runHandler(menuId: string, { viewId, record }: MenuSubject): void {
  // The manager ends the wait, and not that of a request which the handler has sent.
  const wait = {};
  VQLOADMASKMANAGER.initiateLoadMask(wait);
  runSafely(() => VMHR.executeHandler(menuId, { record: { data: record }, viewId }));
  VQLOADMASKMANAGER.hideLoadMask(wait);
}

/** Closes the panel first. A second tap comes too late then, and nothing is done twice. */
function choose(entry: Element, menuId: string, subject: MenuSubject): void {
  if (entry.closest('.preventClickOnScroll')) return;
  const panel = entry.closest<HTMLElement>('#context-app-panel');
  if (!panel) runHandler(menuId, subject);
  else if (isPopupOpen(panel)) {
    onceClosed(panel, () => runHandler(menuId, subject));
    closePopup(panel);
  }
}

/** The icon's module comes when it is first needed. */
function drawIcon(place: Element, node: RecordMenuNode, viewId: string): void {
  const { menu_id, display_key_nm } = node;
  const icondata = {
    APP_ID: menu_id,
    APP_TYPE: 'CONTEXTUAL',
    APP_CSS_CLASS: `${menu_id}-cls context-app-icon`,
    APP_DISPLAY_NM_KEY: `LBL_${display_key_nm}`,
    BUNDLE_KEY: viewsModel.getViewMetaData(viewId)?.FLD_BUNDLE_KEY,
    idSuffix: '-context',
  };
  WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('APP_VIEW'), () => {
    const icon = vq.lib.view?.icon && new vq.lib.view.icon({ parentElem: place, icondata });
    place.append(icon?.getIconControlDOM() ?? '');
  });
}

function drawButton(place: Element, { display_key_nm }: RecordMenuNode): void {
  const key = `LBL_${display_key_nm}`;
  const label = frameworkText(key, plainText(key));
  place.append(element('button', { type: 'button', class: 'btn btn-default' }, label));
}

/** Adds an entry to a menu. Its place is taken at once, since icons may arrive in any order. */
export function addEntry(
  menu: Element,
  node: RecordMenuNode,
  subject: MenuSubject,
  style: EntryStyle,
): void {
  const place = element('div');
  menu.append(place);
  if (style === 'icon') drawIcon(place, node, subject.viewId);
  else drawButton(place, node);
  if (isEmpty(VMHR.getHandler(node.menu_id))) return;
  place.addEventListener('click', () => choose(place, node.menu_id, subject));
}
