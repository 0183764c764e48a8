import { frameworkText } from '#core/texts/frameworkText';
import { userName } from '#kit/session/userName';
import { preferences } from '#metadata/preferences/preferences';
import './userDetails.css';

interface UserDetailsSettings {
  /** The beginning of the classes. */
  prefix: 'card' | 'menulayout';
  hasTime?: boolean;
}

/** Makes the name beside the user's picture. It can also show when the last session began. */
export function userDetails({ prefix, hasTime = true }: UserDetailsSettings) {
  const name = `<p class="${prefix}username">{name}</p>`;
  const time = `<p class="${prefix}lastlogin">{login}: {time}</p>`;
  return {
    cls: `vq-user-details ${prefix}userdetails`,
    bodyCls: `${prefix}userdetails-con`,
    tpl: hasTime ? name + time : name,
    data: {
      name: userName(),
      login: frameworkText('LBL_LAST_LOGGED_IN', 'Last Logged In'),
      time: preferences.getLastLoginDateTime(),
    },
  };
}
