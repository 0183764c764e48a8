import { plainText } from '#core/dialogs/plainText';
import { runSafely } from '#core/log/runSafely';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { everyTap, onFirstTap } from '#kit/document/gestures/repeatedTap';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { closePopup, isPopupOpen, onceClosed } from '../../page/popup/popup';
import { viewsModel } from '../viewsModel';

/** "button" is for a menu that stands in the page itself. */
export type EntryStyle = 'icon' | 'button';

export interface MenuSubject {
  viewId: string;
  /** The data of a row or a node, or its id. */
  record: unknown;
  /** The widget of the view. */
  widgetId?: string;
}

function runHandler(menuId: string, { viewId, record, widgetId }: MenuSubject): void {
  const scope = widgetId ? { widgetId } : undefined;
  const action = { record: { data: record }, viewId, scope };
  // Ends only this wait, and not that of a request which the handler has sent.
  const wait = {};
  VQLOADMASKMANAGER.initiateLoadMask(wait);
  runSafely(() => VMHR.executeHandler(menuId, action));
  VQLOADMASKMANAGER.hideLoadMask(wait);
}

/** The panel closes first, so nothing in it runs twice. */
function choose(entry: Element, menuId: string, subject: MenuSubject): void {
  if (entry.closest('.preventClickOnScroll')) return;
  const panel = entry.closest<HTMLElement>('#context-app-panel');
  if (!panel) runHandler(menuId, subject);
  else if (isPopupOpen(panel)) {
    onceClosed(panel, () => runHandler(menuId, subject));
    closePopup(panel);
  }
}

/** The icon's module loads when it is first needed. */
function drawIcon(host: Element, node: RecordMenuNode, viewId: string): void {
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
    const icon = vq.lib.view?.icon && new vq.lib.view.icon({ parentElem: host, icondata });
    host.append(icon?.getIconControlDOM() ?? '');
  });
}

function drawButton(host: Element, { display_key_nm }: RecordMenuNode): void {
  const key = `LBL_${display_key_nm}`;
  const label = frameworkText(key, plainText(key));
  host.append(element('button', { type: 'button', class: 'btn btn-default' }, label));
}

/** Adds an entry to a menu. Its element is added at once, since the icons may arrive in any order. */
export function addEntry(
  menu: Element,
  node: RecordMenuNode,
  subject: MenuSubject,
  style: EntryStyle,
): void {
  const entry = element('div');
  menu.append(entry);
  if (style === 'icon') drawIcon(entry, node, subject.viewId);
  else drawButton(entry, node);
  if (isEmpty(VMHR.getHandler(node.menu_id))) return;
  const run = () => choose(entry, node.menu_id, subject);
  // The panel opens under the finger, so the first tap in it may count as a second one.
  if (menu.closest('#context-app-panel')) entry.addEventListener('click', everyTap(run));
  else entry.addEventListener('click', onFirstTap(run));
}
