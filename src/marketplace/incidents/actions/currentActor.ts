import { userDetails } from '../../common/session/userDetails';
import type { Actor } from './usableActions';

/** Returns the role in which the signed-in user deals with incidents. */
export function currentActor(): Actor {
  const isAdmin = userDetails.isAdmin();
  return {
    userId: userDetails.getUserId(),
    isAdmin,
    isHelpDesk: isAdmin && userDetails.isInGroup('HELPDESK ADMIN'),
    isViewer: isAdmin && userDetails.isInGroup('INCIDENT VIEWER'),
  };
}
