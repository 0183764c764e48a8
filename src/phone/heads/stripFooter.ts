/*
 * Gives the footer's template the named workspaces and binds their strip; each layout supplies
 * startAtRight, which the binding receives as a callback.
 */
import { namedWorkspaces } from '#kit/layouts/namedWorkspaces';
import { Footer } from './footer';
import { bindWorkspaceStrip } from './workspaceStrip';

/** A footer that lists the workspaces side by side. */
export abstract class StripFooter extends Footer {
  protected override getContext(): object {
    return { FOOTER_REQ: this.FOOTER_REQ, WORKSPACES: namedWorkspaces() };
  }

  protected override bind(): void {
    bindWorkspaceStrip(this.parentElem, () => this.startAtRight());
  }

  protected abstract startAtRight(): void;
}
