import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { WorkspacePlace } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** What the containers of a workspace's layouts can do. Each kind offers what makes sense for it. */
interface LayoutContainer {
  reload?(): void;
  resetUiData?(layoutId: string): void;
  indexOfLayoutId?(layoutId: string): number;
  switchLayout?(layoutId: string, data?: unknown): void;
  tabSelectionHandler?(panel: unknown): void;
  tabDeSelectionHandler?(panel: unknown): void;
}

declare global {
  interface VqLib {
    parentLayoutContainer: typeof ParentLayout;
  }
}

/** Builds the layout container of the workspace's kind and passes everything on to it. */
export class ParentLayout extends Observable implements Required<LayoutContainer> {
  declare specificlayoutContainer?: LayoutContainer;

  override construct(place: WorkspacePlace): void {
    super.construct();
    const kind = workspaceMetadata.getWorkSpaceById(place.WORKSPACE_ID)?.WORKSPACE_LAYOUT;
    const SpecificContainer = VLCR.getCmp({ COMP_TYPE: `${kind}_LAYOUT_CONTAINER` });
    if (SpecificContainer) this.specificlayoutContainer = new SpecificContainer(place);
  }

  reload(): void {
    this.specificlayoutContainer?.reload?.();
  }

  resetUiData(layoutId: string): void {
    this.specificlayoutContainer?.resetUiData?.(layoutId);
  }

  indexOfLayoutId(layoutId: string): number {
    return this.specificlayoutContainer?.indexOfLayoutId?.(layoutId) ?? -1;
  }

  switchLayout(layoutId: string, data?: unknown): void {
    this.specificlayoutContainer?.switchLayout?.(layoutId, data);
  }

  tabSelectionHandler(panel: unknown): void {
    this.specificlayoutContainer?.tabSelectionHandler?.(panel);
  }

  tabDeSelectionHandler(panel: unknown): void {
    this.specificlayoutContainer?.tabDeSelectionHandler?.(panel);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, ParentLayout);
vq.lib.parentLayoutContainer = ParentLayout;
