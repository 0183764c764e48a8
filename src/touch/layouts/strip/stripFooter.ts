import type { EdgeConfig } from '#workspace/contract/viewport';
import '../heads/edges.css';
import { drawWorkspaceStrip } from './workspaceStrip';

/** A footer that leads to the workspaces. */
export class StripFooter {
  readonly parentElem: string;

  constructor({ parentElem }: EdgeConfig) {
    this.parentElem = parentElem;
  }

  getFooterDOM(): void {
    drawWorkspaceStrip(this.parentElem);
  }
}
