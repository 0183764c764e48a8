import { preferences } from '#metadata/preferences/preferences';
import './userDetails.css';

interface UserDetailsSettings {
  /** The classes begin with this word. */
  prefix: 'card' | 'menulayout';
  hasTime?: boolean;
}

/** Names the user beside the picture, and can say when the last session began. */
export function userDetails({ prefix, hasTime = true }: UserDetailsSettings) {
  const name = `<p class="${prefix}username">{name}</p>`;
  const time = `<p class="${prefix}lastlogin">Last Logged In: {time}</p>`;
  return {
    cls: `vq-user-details ${prefix}userdetails`,
    bodyCls: `${prefix}userdetails-con`,
    tpl: hasTime ? name + time : name,
    data: { name: preferences.getLoggedInUserName(), time: preferences.getLastLoginDateTime() },
  };
}
