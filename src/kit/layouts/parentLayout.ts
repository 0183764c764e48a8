/*
 * Stands between the callers of a layout container and the container that fits the workspace.
 * Construction looks up the workspace's kind in the metadata and creates the class registered for
 * it. Afterwards each operation goes through one private method to that container, with its
 * arguments unchanged.
 */
import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutContainer, LayoutContainerConfig } from '#workspace/contract/containers';

type Passed =
  | 'reload'
  | 'resetUiData'
  | 'indexOfLayoutId'
  | 'switchLayout'
  | 'tabSelectionHandler'
  | 'tabDeSelectionHandler';

/**
 * Builds the layout container for the workspace's kind, and passes all calls on to it. Server scripts register kinds
 * of their own, whose operations may take and return more than ours.
 */
export class ParentLayout extends Observable implements LayoutContainer {
  /**
   * Stays undefined if the workspace is unknown, has no kind, or its kind has no registered class.
   * Calls then do nothing.
   */
  specificlayoutContainer?: LayoutContainer;

  override construct(config: LayoutContainerConfig): void {
    super.construct();
    const kind = workspaceMetadata.getWorkSpaceById(config.WORKSPACE_ID)?.WORKSPACE_LAYOUT;
    const SpecificContainer = kind && VLCR.getCmp({ COMP_TYPE: `${kind}_LAYOUT_CONTAINER` });
    if (SpecificContainer) this.specificlayoutContainer = new SpecificContainer(config);
  }

  reload(...given: unknown[]): unknown {
    return this.pass('reload', given);
  }

  resetUiData(...given: unknown[]): unknown {
    return this.pass('resetUiData', given);
  }

  indexOfLayoutId(...given: unknown[]): number {
    // Without an answer the result is -1, as for a layout that is not found. An index of 0 is
    // kept.
    return (this.pass('indexOfLayoutId', given) as number | undefined) ?? -1;
  }

  switchLayout(...given: unknown[]): unknown {
    return this.pass('switchLayout', given);
  }

  tabSelectionHandler(...given: unknown[]): unknown {
    return this.pass('tabSelectionHandler', given);
  }

  tabDeSelectionHandler(...given: unknown[]): unknown {
    return this.pass('tabDeSelectionHandler', given);
  }

  private pass(operation: Passed, given: unknown[]): unknown {
    // The type admits missing operations, since a registered kind need not have them all. Such a
    // call returns undefined instead of throwing.
    const container = this.specificlayoutContainer as
      | Partial<Record<Passed, (...given: unknown[]) => unknown>>
      | undefined;
    return container?.[operation]?.(...given);
  }
}
