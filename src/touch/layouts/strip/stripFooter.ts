import { VLCR } from '#core/registries/componentRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { EdgeConfig } from '#workspace/contract/viewport';
import '../heads/edges.css';
import { drawWorkspaceStrip } from './workspaceStrip';

const dockType = { COMP_TYPE: 'APPDOCK' } as const;

/** A footer that leads to the workspaces. */
export class StripFooter {
  readonly parentElem: string;

  constructor({ parentElem }: EdgeConfig) {
    this.parentElem = parentElem;
    // This binding has no dock of its own, but a server script may register one.
    if (!workspaceMetadata.isWidgetCatalogRequired() || !VLCR.findCmp(dockType)) return;
    const dock = VLCR.createInstance(dockType, { parent: parentElem, homeButton: false });
    workspaceMetadata.setAppDock(dock);
  }

  getFooterDOM(): void {
    drawWorkspaceStrip(this.parentElem);
  }
}
