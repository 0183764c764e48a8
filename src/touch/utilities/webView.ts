import { needs } from '#core/needs';
import { isChrome, isOpera } from '#core/values/browser';
import { utility } from '../page/utility';

declare global {
  interface TouchUtility {
    /** Returns false on an older version of Android, whose web view can't move layers. */
    isTranslateZSupported(userAgent?: string): boolean;
  }
}

const lastUnsupported = '4.4.2';

const isNewer = (version: string, other: string): boolean =>
  version.localeCompare(other, 'en', { numeric: true }) > 0;

utility.isTranslateZSupported = (userAgent = navigator.userAgent) => {
  if (!needs.isHybrid) return true;
  const [, version] = /android ([\d.]+)/.exec(userAgent.toLowerCase()) ?? [];
  return version === undefined || isNewer(version, lastUnsupported);
};

/** In portrait format, the phone's keyboard would hide the field that the user was in. */
window.addEventListener('orientationchange', () => {
  // Older phones don't tell how they are held.
  const isUpright = screen.orientation?.type.startsWith('portrait');
  if (isUpright && (isChrome() || isOpera())) utility.focusActiveElement();
});
