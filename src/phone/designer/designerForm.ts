import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { encode } from '#core/values/encoding';
import { htmlDecode } from '#core/values/texts';
import { askToCancel } from '#forms/containers/cancelQuestion';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { StoreAnswer } from '#kit/designer/appStore';
import {
  columnsOfDesign,
  designedColumn,
  designedWidgets,
  designOf,
  proportionOf,
  storedLayout,
} from '#kit/designer/savedWorkspace';
import { partWithId } from '#kit/document/elements/partWithId';
import { dragLists } from '#kit/document/gestures/dragLists';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { isDesigner } from '#kit/layouts/designer';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type WorkspaceDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import { markUsedApps } from './appStore/appMarks';
import { AppStore, type ChosenApp } from './appStore/appStore';
import {
  addWidget,
  columnsShown,
  dealWidgets,
  layoutArea,
  removeSlots,
  slotSelector,
  slotsIn,
  widgetsShown,
} from './columns/columns';
import { layoutButtons, markLayoutButton, watchButtons } from './formButtons';
import { showEmptyName } from './messages';
import { createNameInput, nameInput } from './nameInput';
import { takeSavedWorkspace } from './savedName';
import { drawCards, editedWorkspace, markEdited, removeCard } from './workspaces/workspaceCards';

declare global {
  interface VqComponents {
    designerForm: Registration<
      { ID: 'DYV' },
      ConstructorParameters<typeof DesignerForm>[0],
      DesignerForm
    >;
  }
}

const gridWidth = 12;

/** Returns what a save would store of the columns and the name. */
const designShown = () =>
  encode([nameInput().val() || '', designedWidgets(columnsShown().map(slotsIn))]);

const noDesign = encode(['', designedWidgets([])]);

/** The name may stand in the header, outside the workspace. */
const editedParts = (): JQuery => partWithId('workspaceContainer').add(nameInput());

/**
 * Lets users build workspaces of their own. The workspace's form and its view each create one of
 * these objects, so they keep what they share on the page.
 */
export class DesignerForm {
  readonly fm?: FormManager;
  readonly appstore: AppStore;
  /** The template draws a column for each entry. */
  obj: string[] = [];
  /** The width of a column, in cells of the grid. */
  colWidth = gridWidth;
  /** A stored workspace as it was opened here. */
  private opened = noDesign;

  constructor({ fm }: { fm?: FormManager }) {
    this.fm = fm;
    this.appstore = new AppStore({ scope: this });
    partWithId('vq-dock').hide();
    if (!isDesigner(workspaceMetadata.getCurrentWorkspaceId())) return;
    const workspace = partWithId('workspaceContainer');
    createNameInput(workspace);
    watchButtons(workspace);
  }

  registerHandlers(): void {
    markLayoutButton();
    const onClick = (field: string, handler: () => void) =>
      this.fm?.registerHandler(VFEC.CLICK, field, handler, this);
    for (const [index, field] of layoutButtons.entries()) {
      onClick(field, () => this.createPlaceholder(index + 1));
    }
    onClick('DYV_SAVE_BTN', () => (nameInput().val() ? this.getMD() : showEmptyName()));
    onClick('DYV_CLEAR_BTN', removeSlots);
  }

  /** Shows the workspaces that the user has made. */
  createWSContainer(workspaces: WorkspaceDefinition[]): void {
    drawCards(workspaces, {
      edit: (workspaceId) =>
        this.whenLeft(() => {
          markEdited(workspaceMetadata.getWorkSpaceById(workspaceId));
          this.updateWorkspace(workspaceId);
        }),
      remove: (workspaceId) => {
        const remove = () =>
          this.appstore.appstoreDeleteAjax(
            workspaceId,
            this,
            this.updateWorkSpaceAfterAjax,
            editedParts(),
          );
        // Whoever deletes the workspace that they are changing has no use for the changes.
        if (editedWorkspace()?.WORKSPACE_ID === workspaceId) remove();
        else this.whenLeft(remove);
      },
    });
  }

  /** Runs a step that empties the designer, if the user agrees to lose what they have designed there. */
  private whenLeft(step: () => void): void {
    if (this.hasChanges()) askToCancel(step);
    else step();
  }

  createPlaceholder(columns: number, then?: () => void): void {
    this.obj = Array(columns).fill('');
    this.colWidth = gridWidth / columns;
    drawTemplate('dyv.vqtpl', this, (markup) => {
      this.applyPlaceholder(markup);
      then?.();
    });
  }

  /** The apps stay, but are distributed again. */
  applyPlaceholder(markup: string): void {
    const widgetIds = widgetsShown();
    layoutArea().empty().append(markup);
    const adders = layoutArea().find('.dyv-addwidget');
    listen(pageOwner, adders, 'click', () => this.appstore.initiateapps());
    markLayoutButton();
    this.enableDragDrop();
    dealWidgets(widgetIds);
  }

  /** This also applies to apps that are added to the columns later. */
  enableDragDrop(): void {
    dragLists(columnsShown(), {
      group: 'dyv-widgetcontainer',
      items: slotSelector,
      handle: '.dragableWidget',
    });
  }

  /** Apps that the store doesn't offer stay in the workspace. */
  renderWidgets(apps: ChosenApp[]): void {
    const kept = widgetsShown().filter((widgetId) => !this.appstore.offers(widgetId));
    dealWidgets([...kept, ...apps.map(({ widgetId }) => widgetId)]);
  }

  filterWidgets(): void {
    markUsedApps(widgetsShown());
  }

  getMD(): void {
    this.getsaveConfig();
  }

  getsaveConfig(): void {
    const edited = editedWorkspace();
    const stored = edited && workspaceMetadata.getWorkSpaceById(edited.WORKSPACE_ID);
    const workspace = {
      WORKSPACE_DISPLAY_NM: nameInput().val(),
      WORKSPACE_LAYOUT: 'STACK',
      SYSTEM_WORKSPACE_IND: 'N',
      ...(edited && { ...edited, POSITION: stored?.POSITION }),
      ...this.getLayouts(stored),
    };
    this.appstore.appstoreSaveAjax(workspace, this, this.updateWorkspaceMetadata, editedParts());
  }

  /** The designer shows the first layout. A copy of another workspace may have more, which stay as they are. */
  private getLayouts(stored?: WorkspaceDefinition | null): object {
    const [first, ...others] = stored?.CHILD_LAYOUTS ?? [];
    if (!first || others.length === 0) return { CHILD_LAYOUTS: [this.getLayoutData()] };
    return {
      CHILD_LAYOUTS: [
        { ...storedLayout(first), ...this.getLayoutData() },
        ...others.map(storedLayout),
      ],
      WORKSPACE_LAYOUT: stored?.WORKSPACE_LAYOUT,
    };
  }

  getLayoutData(): object {
    const columns = columnsShown();
    const widths = columns.map((column) => $(column).outerWidth() ?? 0);
    return {
      PROPORTION: proportionOf(layoutArea().width() ?? 0, widths),
      CHILD_WIDGETS: designedWidgets(columns.map(slotsIn)),
      LAYOUT_CATAGORY: designOf(columns.length),
    };
  }

  updateWorkspaceMetadata(answer: StoreAnswer): void {
    const current = workspaceMetadata.getWorkSpaceById(workspaceMetadata.getCurrentWorkspaceId());
    const name = this.fm?.hasEnded ? '' : String(nameInput().val() ?? '');
    takeSavedWorkspace(name, current?.BUNDLE_KEY, answer);
  }

  /** Opens a stored workspace for editing. */
  updateWorkspace(workspaceId: string): void {
    removeSlots();
    const workspace = workspaceMetadata.getWorkSpaceById(workspaceId);
    nameInput().val(htmlDecode(workspace?.WORKSPACE_DISPLAY_NM));
    const layout = workspace?.CHILD_LAYOUTS?.[0];
    const design = layout?.LAYOUT_LAYOUT ?? '';
    const columnCount = columnsOfDesign(design);
    if (columnCount === 0) return;
    this.createPlaceholder(columnCount, () => {
      const columns = columnsShown();
      for (const [index, widget] of widgetsOf(layout).entries()) {
        const column = columns[designedColumn(design, widget)];
        if (column) addWidget(column, widget.WIDGET_ID, index, widget.POSITION);
      }
      this.opened = designShown();
    });
  }

  /** Returns whether the user would lose anything by leaving, or by opening another workspace. */
  hasChanges(): boolean {
    return ![this.opened, noDesign].includes(designShown());
  }

  updateWorkSpaceAfterAjax(workspaceId: string): void {
    removeCard(workspaceId);
    workspaceMetadata.deleteCustomWorkspaceById(workspaceId);
  }
}

VFLR.registerListener('DYV_FORM', DesignerForm);
VLCR.registerCmp({ ID: 'DYV' }, DesignerForm, { fm: { formId: 'DYV_FORM' } });
publish('vq.form.listeners.DYV_FORM', DesignerForm);
