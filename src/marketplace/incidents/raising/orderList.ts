import { vq } from '#core/root';
import { addToRequests } from '../../common/lists/requestFields';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';
import { postFields } from '../workspace/list/listFields';

// The form for a new incident offers the user's orders in this list.
addToRequests('INC_FETCH_ORDERS_APP', () => ({
  ...(userDetails.getUserType().toLowerCase() === 'buyer' && postFields(vq.zav)),
  get_order: 'Y',
  VERSION: getValueForKey('incVersion'),
}));
