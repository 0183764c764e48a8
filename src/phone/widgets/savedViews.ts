import { vq } from '#core/root';
import { tellFailedModule } from '#kit/windows/failedModule';
import type { ArrangedView } from '../savedViews/arrangedView';
import type { SaveAsView } from '../savedViews/saveAsView';
import type { Portlet } from './portlet';
import { showUnsupported } from './unsupportedTool';

/** The menus are in the header in this order. */
const menus = ['portlet_switchTool', 'portlet_updateTool', 'portlet_removeTool'];

export const menuTools = (frame: Portlet): JQuery =>
  frame.findOwn(menus.map((id) => `[data-item-id="${id}"]`).join());

export const showViewMenus = (frame: Portlet): void => {
  menuTools(frame).parent().removeClass('hidden').addClass('show');
};

/** Loads the code for saved views, and passes an object for one action of the user. */
export function withSavedViews(frame: Portlet, act: (action: SaveAsView) => void): void {
  const view = frame.renderer;
  if (!view) {
    showUnsupported();
    return;
  }
  WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('saveView'), () => {
    // The user may have closed the widget in the meantime.
    if (frame.renderer !== view) return;
    const { saveAsRevert: Action } = vq.lib;
    if (!Action) {
      tellFailedModule('vq.lib.saveAsRevert');
      return;
    }
    const action = new Action({ scope: view as ArrangedView });
    frame.saveAsRevertRenderer = action;
    act(action);
  });
}

export function saveView(frame: Portlet): void {
  withSavedViews(frame, (action) => action.saveView());
  if (frame.renderer) showViewMenus(frame);
}
