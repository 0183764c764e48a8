import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { missingStep } from '#kit/windows/missingStep';
import { stateStore } from '../../toolkit/state/stateStore';
import type { HeaderPreferences, MultiViewHeader } from './headerTypes';

/** The dialog for saved views is built from these. */
interface DialogSettings {
  mvh: MultiViewHeader;
  prefAction: 'PREF_SAVE_ACTION' | 'PREF_UPDATE_ACTION' | 'PREF_DELETE_ACTION';
  /** Without it the dialog takes the view on show. */
  viewId?: string;
}

declare global {
  interface VqView {
    widgetPreference?: new (settings: DialogSettings) => unknown;
  }
}

/** Saves what the user has arranged as a view, and goes to such views. */
export class PreferencesPart implements HeaderPreferences {
  constructor(private readonly header: MultiViewHeader) {}

  savePreference(): void {
    if (this.header.getGridCmp()?.getState()) this.openDialog({ prefAction: 'PREF_SAVE_ACTION' });
  }

  /** The views of the system belong to all users. */
  updatePreference(viewId: string): void {
    const { header } = this;
    if (viewId !== header.findSystemViewId(header.vmd)) {
      this.openDialog({ prefAction: 'PREF_UPDATE_ACTION', viewId });
      return;
    }
    const { WIDGET_PREFERENCE_SAVE_ERROR_MSG: message = '', LBL_UPDATE_PREFS = '' } = header.rb;
    const look = { dialogType: 'ERROR', cls: 'portal_neg_btn' };
    showDialog({ ...look, title: plainText(LBL_UPDATE_PREFS), message });
  }

  removePreference(viewId: string): void {
    this.openDialog({ prefAction: 'PREF_DELETE_ACTION', viewId });
  }

  /** A view that has changed is drawn anew, even if it is the one on show. */
  switchPreference(viewId: string): void {
    const { header } = this;
    const grid = header.getGridCmp();
    if (grid) stateStore.clear(grid.stateId ?? grid.id);
    const place = header.getSelectedPanel();
    if (place && viewId === header.getSelectedViewId()) place.changeView = true;
    header.setViewToViewSelector(viewId);
    header.switchMore();
  }

  private openDialog(settings: Omit<DialogSettings, 'mvh'>): void {
    const { header } = this;
    const open = header.whileAlive(() => {
      const { widgetPreference: Dialog } = vq.view ?? {};
      if (Dialog) new Dialog({ mvh: header, ...settings });
      else missingStep('vq.view.widgetPreference', true);
    });
    WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('saveView'), open);
  }
}
