import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { finishFilter } from '#kit/views/savedViews/finishFilter';
import type { WidgetPreferenceSettings } from '../../savedViews/dialog/widgetPreference';
import type { WidgetPreferences } from '../../savedViews/preferences/widgetPreferences';
import type { Component } from '../../toolkit/base/component';
import { stateStore } from '../../toolkit/state/stateStore';
import type { HeaderPreferences, MultiViewHeader } from './headerTypes';

declare global {
  interface VqView {
    /** Defined by the module "saveView". */
    widgetPreference?: new (
      settings: WidgetPreferenceSettings,
    ) => unknown;
  }
}

/** Drops the user's own arrangement of a list, which would hide a change of its view. */
export function forgetArrangement(grid?: Pick<Component, 'id' | 'stateId'>): void {
  if (grid) stateStore.clear(grid.stateId ?? grid.id);
}

/** Saves the user's arrangement as a view, and opens such views. */
export class PreferencesPart implements HeaderPreferences {
  /** The window for the view on show. It opens when the server has answered. */
  private window?: WidgetPreferences;

  constructor(private readonly header: MultiViewHeader) {}

  savePreference(): void {
    if (this.header.getGridCmp()?.getState()) this.keepState({ prefAction: 'PREF_SAVE_ACTION' });
  }

  /** Replaces a saved view, but never one of the system, since all users share that. */
  updatePreference(viewId: string): void {
    const { header } = this;
    if (viewId !== header.findSystemViewId(header.vmd)) {
      this.keepState({ prefAction: 'PREF_UPDATE_ACTION', viewId });
      return;
    }
    const { WIDGET_PREFERENCE_SAVE_ERROR_MSG: message = '', LBL_UPDATE_PREFS = '' } = header.rb;
    const look = { dialogType: 'ERROR', cls: 'portal_neg_btn' };
    showDialog({ ...look, title: plainText(LBL_UPDATE_PREFS), message });
  }

  removePreference(viewId: string): void {
    this.openDialog({ prefAction: 'PREF_DELETE_ACTION', viewId });
  }

  /** A view that has changed is drawn again, even if it is already on show. */
  switchPreference(viewId: string): void {
    const { header } = this;
    forgetArrangement(header.getGridCmp());
    const slot = header.getSelectedPanel();
    if (slot && viewId === header.getSelectedViewId()) slot.changeView = true;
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

  private keepState(settings: Omit<WidgetPreferenceSettings, 'mvh'>): void {
    finishFilter(this.header.getPanelCmp(), () => this.openDialog(settings));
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
