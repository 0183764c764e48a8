import { userDetails } from '../../common/session/userDetails';
import type { Actor } from './usableActions';

/** Tells what the signed-in user is to the incidents. */
export function currentActor(): Actor {
  const isAdmin = userDetails.isAdmin();
  return {
    userId: userDetails.getUserId(),
    isAdmin,
    isHelpDesk: isAdmin && userDetails.isInGroup('HELPDESK ADMIN'),
    isViewer: isAdmin && userDetails.isInGroup('INCIDENT VIEWER'),
  };
}
