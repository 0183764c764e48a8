import { vq } from '#core/root';
import { onTap } from '#kit/document/gestures/taps';
import { getImageSrc } from '#kit/session/loadPicture';
import { logoutUser } from '../session/logout';
import { editUploadPicture, setImageSrc } from '../session/userPicture';

// Headers and side bars have the same controls for the user, so they share these listeners.

const controls: Record<string, () => void> = {
  vq_pref: () => vq.showPreferences(),
  vq_logout: logoutUser,
  vq_picedit: editUploadPicture,
};

for (const [itemId, run] of Object.entries(controls)) {
  onTap(`[data-item-id="${itemId}"]`, (_, event) => {
    event.preventDefault();
    run();
  });
}

/** Requests the user's picture if this part of the page shows it. */
export function showUserPicture(part: JQuery): void {
  if (part.find('[data-item-id="vq_picedit"]').length > 0) getImageSrc(setImageSrc);
}
