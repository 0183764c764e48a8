import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutContainer, LayoutContainerConfig } from '#workspace/contract/containers';

/** Builds the layout container for the workspace's kind, and passes all calls on to it. */
export class ParentLayout extends Observable implements LayoutContainer {
  specificlayoutContainer?: LayoutContainer;

  override construct(config: LayoutContainerConfig): void {
    super.construct();
    const kind = workspaceMetadata.getWorkSpaceById(config.WORKSPACE_ID)?.WORKSPACE_LAYOUT;
    const SpecificContainer = kind && VLCR.getCmp({ COMP_TYPE: `${kind}_LAYOUT_CONTAINER` });
    if (SpecificContainer) this.specificlayoutContainer = new SpecificContainer(config);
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
