import { vq } from '#core/root';
import { Header } from './header';
import './userPanel';

/** The header of a layout with a strip of workspaces. Without a landing page it shows a workspace's title from the start. */
export abstract class StripHeader extends Header {
  protected override showTitle(): void {
    if (!this.customJSON.isLandingPageRequired()) vq.updateWorkspaceTitle();
    super.showTitle();
  }
}
