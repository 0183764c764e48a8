import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import type { WidgetPreferenceSettings } from '../../savedViews/dialog/widgetPreference';
import type { WidgetPreferences } from '../../savedViews/preferences/widgetPreferences';
import type { Component } from '../../toolkit/base/component';
import { stateStore } from '../../toolkit/state/stateStore';
import type { HeaderPreferences, MultiViewHeader } from './headerTypes';

declare global {
  interface VqView {
    /** Comes with the module "saveView". */
    widgetPreference?: new (
      settings: WidgetPreferenceSettings,
    ) => unknown;
  }
}

/** Forgets how the user has arranged a list, which would hide a change of its view. */
export function forgetArrangement(grid?: Pick<Component, 'id' | 'stateId'>): void {
  if (grid) stateStore.clear(grid.stateId ?? grid.id);
}

/** Saves what the user has arranged as a view, and goes to such views. */
export class PreferencesPart implements HeaderPreferences {
  /** Is the window for the view on show. It opens once the server has answered. */
  private window?: WidgetPreferences;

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
    forgetArrangement(header.getGridCmp());
    const place = header.getSelectedPanel();
    if (place && viewId === header.getSelectedViewId()) place.changeView = true;
    header.setViewToViewSelector(viewId);
    header.switchMore();
  }

  openPreferences(): void {
    const { header } = this;
    this.whenLoaded(() => {
      const { WidgetPreferences: PreferencesWindow } = vq.view ?? {};
      const { VIEW_MD } = header.getSelectedViewMd() ?? {};
      if (!PreferencesWindow || !VIEW_MD || this.window?.hasEnded === false) return;
      const currWidget = header.removeIdSuffix();
      const window = new PreferencesWindow({ currWidget, vMetaData: { VIEW_MD }, mvh: header });
      window.listen(header, 'destroy', () => window.destroy());
      this.window = window;
    });
  }

  private openDialog(settings: Omit<WidgetPreferenceSettings, 'mvh'>): void {
    this.whenLoaded(() => {
      const { widgetPreference: PreferenceDialog } = vq.view ?? {};
      if (PreferenceDialog) new PreferenceDialog({ mvh: this.header, ...settings });
    });
  }

  private whenLoaded(open: () => void): void {
    const scripts = vq.downloadProvider.getConstant('saveView');
    WUXDOWNLOADMGR.requestScripts(scripts, this.header.whileAlive(open));
  }
}
