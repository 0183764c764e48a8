import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { frameworkText } from '#core/texts/frameworkText';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import type { StoreAnswer } from '#kit/designer/appStore';
import { shownWidgets, storedLayout } from '#kit/designer/savedWorkspace';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { controlsIn } from '#kit/document/markup/controls';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type WorkspaceDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import { type BaseMetadata, baseMetadataRequest } from '#workspace/widgets/requests';
import { markUsedApps } from '../appStore/appMarks';
import { AppStore, type ChosenApp } from '../appStore/appStore';
import { showEmptyName } from '../messages';
import { takeSavedWorkspace } from '../savedName';
import { addWidgets, currentLayout, readBlocks, removeWidget, shownWidgetIds } from './blocks';
import '../designer.css';
import './redesign.css';

/** The parts of a workspace that the redesign needs. */
interface Workspace {
  WORKSPACE_ID: string;
  SYSTEM_WORKSPACE_IND?: string;
  wsMD?: WorkspaceDefinition;
  /** True once the user has left it. */
  hasEnded?: boolean;
}

declare global {
  interface VqLib {
    redesignVarnel: typeof Redesign;
  }
}

const findPanel = () => $(controlsIn(document, '[data-item-id="floating-widget"]'));

/** The switches of forms have names like those of the panel's parts. */
const find = (part: string) => findPanel().find(`[data-item-id="floating-container${part}"]`);

/** The user may have pressed Enter, or pasted several lines. */
const enteredName = () => find('-editable-area').text().replace(/\s+/g, ' ').trim();

const openClass = 'floating-container-open';

/** The open panel has its button for saving where the user has tapped to open it. */
function showPanel(isOpen: boolean): void {
  find('').toggleClass(openClass, isOpen);
  dropSecondTap();
}

letWindowsTakeBackKey(() => {
  const isOpen = find('').hasClass(openClass);
  if (isOpen) showPanel(false);
  return isOpen;
});

/** Lets the user change the open workspace, with a panel that floats over it. */
export class Redesign {
  readonly appstore: AppStore;

  constructor(readonly config: Workspace) {
    this.appstore = new AppStore({ scope: this });
    this.createFloatingWidgetTemplate();
  }

  createFloatingWidgetTemplate(): void {
    const { WORKSPACE_ID, wsMD } = this.config;
    const context = {
      name: workspaceDisplayName(WORKSPACE_ID, wsMD?.WORKSPACE_DISPLAY_NM),
      openLabel: frameworkText('LBL_EDIT'),
      closeLabel: frameworkText('LBL_CLOSE'),
      addLabel: frameworkText('TOOLTIP_DYV_ADD_WIDGET'),
      saveAsLabel: frameworkText('LBL_SAVEAS_TITLE'),
      saveLabel: frameworkText('LBL_SAVE'),
    };
    drawTemplate('floatingWidget.vqtpl', context, (markup) =>
      this.renderFloatingWidgetTemplate(markup),
    );
  }

  /** Each workspace has a panel of its own. */
  renderFloatingWidgetTemplate(markup: string): void {
    const panel = findPanel().empty().append(markup);
    const onTap = (selector: string, act: () => void) =>
      listen(pageOwner, panel.find(selector), 'click', act);
    onTap('[data-item-id="floating-container-toggler"]', () => showPanel(true));
    onTap('.dyv-floating-close', () => showPanel(false));
    onTap('.dyv-floating-add', () => this.appstore.initiateapps());
    onTap('.dyv-floating-save', () => this.getSaveConfig());
  }

  getLayoutConfig(): object[] {
    const current = workspaceMetadata.getCurrentLayoutId();
    return (this.config.wsMD?.CHILD_LAYOUTS ?? []).map((layout) => ({
      ...storedLayout(layout),
      ...(layout.LAYOUT_ID === current && {
        CHILD_WIDGETS: shownWidgets(readBlocks(), currentLayout()),
      }),
    }));
  }

  getSaveConfig(): void {
    const { WORKSPACE_ID, SYSTEM_WORKSPACE_IND, wsMD } = this.config;
    const WORKSPACE_DISPLAY_NM = enteredName();
    if (!WORKSPACE_DISPLAY_NM) {
      showEmptyName();
      return;
    }
    const isNew = find('-checkbox').is(':checked');
    const workspace = {
      CHILD_LAYOUTS: this.getLayoutConfig(),
      WORKSPACE_DISPLAY_NM,
      WORKSPACE_LAYOUT: wsMD?.WORKSPACE_LAYOUT,
      SYSTEM_WORKSPACE_IND,
      ...(!isNew && { WORKSPACE_ID, POSITION: wsMD?.POSITION, VERSION: wsMD?.VERSION }),
    };
    this.appstore.appstoreSaveAjax(workspace, this, this.updateWorkspaceMetadata, findPanel());
  }

  updateWorkspaceMetadata(answer: StoreAnswer): void {
    const { hasEnded, wsMD } = this.config;
    takeSavedWorkspace(hasEnded ? '' : enteredName(), wsMD?.BUNDLE_KEY, answer);
  }

  filterWidgets(): void {
    markUsedApps(shownWidgetIds());
  }

  /** Does not touch the widgets that stay. */
  renderWidgets(apps: ChosenApp[]): void {
    const shown = shownWidgetIds();
    const chosen = apps.map(({ widgetId }) => widgetId);
    const removed = shown.filter(
      (widgetId) => !chosen.includes(widgetId) && this.appstore.offers(widgetId),
    );
    for (const widgetId of removed) removeWidget(widgetId);
    const added = chosen.filter((widgetId) => !shown.includes(widgetId));
    addWidgets(added);
    const layout = currentLayout();
    if (!layout) return;
    layout.CHILD_WIDGETS = widgetsOf(layout).filter(
      ({ WIDGET_ID }) => !removed.includes(WIDGET_ID),
    );
    for (const widgetId of added) {
      // The user may be in another layout when the answer arrives.
      this.getWidgetMetadata(widgetId, (id, metadata) =>
        this.updateWidgetMetadata(id, metadata, layout),
      );
    }
  }

  getWidgetMetadata(
    widgetId: string,
    callback: (widgetId: string, metadata: BaseMetadata) => void,
  ): void {
    const success = (metadata: BaseMetadata) => callback(widgetId, metadata);
    ajax({ ...baseMetadataRequest(widgetId), success });
  }

  /**
   * Adds the widget to the layout's record, from which the layout is drawn when the user returns to
   * it.
   */
  updateWidgetMetadata(widgetId: string, metadata: BaseMetadata, layout = currentLayout()): void {
    if (!layout) return;
    const widget = {
      CONTAINER_FLAG: metadata.CONTAINER_FLAG,
      WGT_HEADER_IND: metadata.WIDGET_HEADER_IND,
      WGT_TITLE: metadata.WGT_DISPLAY_NM,
      WIDGET_BUNDLE_KEY: metadata.BUNDLE_KEY,
      WIDGET_ID: widgetId,
      WIDGET_PXL_HT: metadata.WGT_HT_IN_PIXELS,
      POSITION: 0,
      // A widget that names no device is hidden on all of them.
      WI_CHANNEL_ID: 'A',
    };
    layout.CHILD_WIDGETS = [...widgetsOf(layout), widget];
  }
}

vq.lib.redesignVarnel = Redesign;
