import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import { Window } from '../../toolkit/windows/window';
import { generateSubMenu, showOnce } from './recordMenus';
import { defaultViewOf, type MenuRecord } from './recordViews';

/** The data of a click on a record's app. */
export interface RecordAppClick {
  scope: unknown;
  menuId: string;
  record: MenuRecord;
  /** The widget that shows the record. */
  grid: unknown;
  menuObj: RecordMenuNode;
}

function showPlaceholder(): void {
  const notice = document.createElement('strong');
  notice.textContent = frameworkText('MSG_UNDER_CONSTRUCTION', 'This space is under construction');
  const look = { width: 200, height: 200, bodyStyle: 'padding: var(--space-3)' };
  new Window({ ...look, modal: true, resizable: true, autoScroll: true, html: notice }).show();
}

/** Runs a function when the code for forms has loaded, since handlers may open one. */
function withForms(run: () => void): void {
  const modules = ['FORM_FRAMEWORK', 'FORM_CONTAINER_FRAMEWORK'];
  if (vq.form?.FormManager) run();
  else WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(modules), run);
}

/** Runs the action of a record's app after the click itself has been handled. */
export function executeHandler(
  this: RecordAppClick,
  _event: unknown,
  _target: unknown,
  app: Component,
): void {
  const { menuId, record, scope, grid, menuObj } = this;
  if (menuId === 'CUSTOM_APP') {
    showPlaceholder();
    return;
  }
  app.later(0, () => {
    app.removeClass('hide-cls');
    app.addClass('bump-up');
    // Without a handler, nothing else would remove the mask.
    if (VMHR.getHandler(menuId) === null) app.findOwner('portlet')?.items[0]?.unmask();
    withForms(() => {
      // While the code was loading, the user may have chosen another record or left the workspace.
      if (app.isDestroyed) return;
      if (isEmpty(menuObj.child_nodes)) {
        VMHR.executeHandler(menuId, { record, scope, grid, menuObj });
        return;
      }
      showOnce(generateSubMenu(record, menuObj, defaultViewOf(record.widObj), 'APP'));
    });
  });
}
