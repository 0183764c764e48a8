import { vq } from '#core/root';
import { Header } from './header';

/** This is the head over a strip of workspaces. Without a landing page the first of them opens. */
export abstract class StripHeader extends Header {
  protected override showTitle(): void {
    if (!this.customJSON.isLandingPageRequired()) vq.updateWorkspaceTitle();
    super.showTitle();
  }
}
