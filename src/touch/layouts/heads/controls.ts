/*
 * Runs the actions of the header's buttons, which are recognised by their class wherever they
 * stand in the document. The listeners are set up once, at load, and also serve buttons drawn
 * later. Switching a workspace passes through leave before the container is told.
 */
import { vq } from '#core/root';
import { tellOpening } from '#device/lifeCycle/backKey';
import { listen, pageOwner } from '#kit/document/listen';
import { elementWithId } from '#kit/document/markup/controls';
import { leave } from '#kit/leaving/leave';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ApplicationContainer } from '#workspace/contract/containers';
import { openPopup } from '../../page/popup/popup';
import { utility } from '../../page/utility';
import { leadsBack } from './workspaceName';

/** Opens a workspace or the landing page without changing the address. */
export function switchWorkspace(id = ''): void {
  // The container is the one at the time of the call, not of the callback. Without one,
  // tellOpening still runs but nothing is switched.
  const container = workspaceMetadata.getWorkspaceManager()?.getContainer?.();
  leave(() => {
    tellOpening();
    (container as ApplicationContainer | undefined)?.switchWorkspace?.(id);
  });
}

function openPicture(): void {
  const popup = elementWithId('popupUserImg');
  if (popup) openPopup(popup, { transition: 'slidedown' });
}

function navigate(button: HTMLElement): void {
  // The same button has two uses: in a workspace such as ADDITIONAL_REQUEST it goes back,
  // elsewhere it opens the header popup.
  if (leadsBack(workspaceMetadata.getCurrentWorkspaceId())) {
    utility.navigateToPrev();
    button.classList.add('default_back');
  } else utility.openHeaderPopup();
}

/** All headers have these controls, and so have some screens of business code. */
const controls: Record<string, (button: HTMLElement) => void> = {
  '.default_home': () => switchWorkspace('PAYMENT'),
  '.default_landing_page': () => switchWorkspace(applicationLayout.getLandingPageComponentName()),
  '.default_logout': () => utility.logoutUserWithPrompt(),
  '.default_preference': () => vq.showPreferences(),
  '.default_navigation_button': navigate,
  '.default_userImage': openPicture,
};

for (const [selector, run] of Object.entries(controls)) {
  listen(pageOwner, document, 'click', selector, (event) => {
    // Keeps a control that is a link from following its href as well.
    event.preventDefault();
    run(event.currentTarget);
  });
}
