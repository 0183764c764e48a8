import { preferences } from '#metadata/preferences/preferences';
import './userDetails.css';

const name = '<p class="menulayoutusername">{name}</p>';
const time = '<p class="menulayoutlastlogin">Last Logged In: {time}</p>';

/** Names the user beside the picture, and can say when the last session began. */
export const userDetails = ({ hasTime }: { hasTime: boolean }) => ({
  cls: 'menulayoutuserdetails',
  tpl: `<div class="menulayoutuserdetails-con">${name}${hasTime ? time : ''}</div>`,
  data: { name: preferences.getLoggedInUserName(), time: preferences.getLastLoginDateTime() },
});
