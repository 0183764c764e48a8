import { vq } from '#core/root';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { showHomePage } from '../../heads/card/cardPage';

interface ApplicationContainer {
  /** Shows the landing page if it gets no workspace. */
  switchWorkspace?(): void;
}

/** Leaves the workspace for the landing page. */
export function showLandingPage(): void {
  partWithId('HEADER_DIV').find('[data-item-id="vq-workspace__name"]').empty();
  showHomePage();
  vq.HashManager?.setHash({});
  const container = workspaceMetadata.getWorkspaceManager()?.getContainer?.();
  (container as ApplicationContainer | undefined)?.switchWorkspace?.();
  $('[data-item-id="floating-container-toggler"]').hide();
}
