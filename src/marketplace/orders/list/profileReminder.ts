/*
 * Shows a message with a single OK button, and opens the page for editing the profile through
 * `redirectToPartner` once the user has answered.
 */
import { showDialog } from '#core/dialogs/dialog';
import { asUsersStep } from '#core/events/latestStep';
import { vq } from '#core/root';
import { ownText } from '../../common/values/ownText';

const incomplete = 'It seems your profile is not updated, Kindly update your profile';

/** Asks a seller to complete their profile, and opens it. */
export function showProfileReminder(): void {
  // A message in `vq.zav.isProfileUpdateMsg` takes precedence over the text above.
  const config = {
    dialogType: 'MESSAGE',
    dialogStyle: 'OK',
    modalId: 'UPDATE_PIN',
    modalClass: 'update_pin vq-modal__max',
    title: ownText('Update Profile'),
    message: String(vq.zav.isProfileUpdateMsg || ownText(incomplete)),
  };
  showDialog(
    config,
    asUsersStep(() => vq.zav.redirectToPartner('NT_EDIT_PROFILE')),
  );
}
