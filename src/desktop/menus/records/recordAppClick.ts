import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import { Window } from '../../toolkit/windows/window';
import { generateSubMenu, showOnce } from './recordMenus';
import { defaultViewOf, type MenuRecord } from './recordViews';

/** Says what a click on the app of a record is about. */
export interface RecordAppClick {
  scope: unknown;
  menuId: string;
  record: MenuRecord;
  /** Is the widget that shows the record. */
  grid: unknown;
  menuObj: RecordMenuNode;
}

function showPlaceholder(): void {
  const notice = document.createElement('strong');
  notice.textContent = 'This space is under construction';
  const look = { width: 200, height: 200, bodyStyle: 'padding: var(--space-3)' };
  new Window({ ...look, modal: true, resizable: true, autoScroll: true, html: notice }).show();
}

/** Handlers may open forms, so these come first. */
function withForms(run: () => void): void {
  const modules = ['FORM_FRAMEWORK', 'FORM_CONTAINER_FRAMEWORK'];
  if (vq.form?.FormManager) run();
  else WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(modules), run);
}

/** Runs the action of a record's app, once the click itself is through. */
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
    // Without a handler nothing would take the mask off.
    if (VMHR.getHandler(menuId) === null) app.findOwner('portlet')?.items[0]?.unmask();
    withForms(() => {
      // The user may have chosen another record, or left the workspace, while the forms were loading.
      if (app.isDestroyed) return;
      if (isEmpty(menuObj.child_nodes)) {
        VMHR.executeHandler(menuId, { record, scope, grid, menuObj });
        return;
      }
      showOnce(generateSubMenu(record, menuObj, defaultViewOf(record.widObj), 'APP'));
    });
  });
}
