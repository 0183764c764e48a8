import type { Feature } from '../../core/feature';
import { appDetails } from './appDetails';
import details from './appDetails.json';
import { keepNote, notesForm, readNote } from './notes';
import { sendPicture, storePicture } from './userPicture';
import { changePreferences, userPreferences } from './userPreferences';

/** Serves the data of the signed-on user: details, preferences, picture and note. */
export const account: Feature = {
  details,
  forms: [notesForm],
  actions: {
    'APP_DETAILS / APPDETAILS_HYBRID': appDetails,
    'GET_USER_PREF / USER_PREF_CODE': userPreferences,
    'UPDATE_USER_PREF / USER_PREF_CODE': changePreferences,
    'ACTIVE_TOKEN / USER_PREF_CODE': () => ({}),
    'LOAD_NOTE / VARNEL_NOTES': readNote,
    'SAVE_NOTE / VARNEL_NOTES': keepNote,
  },
  routes: {
    '/fulfilment/PictureServlet?imgHandle=GET_USER_IMAGE': sendPicture,
    '/fulfilment/PictureServlet?imgHandle=STORE_USER_IMAGE': storePicture,
  },
};
