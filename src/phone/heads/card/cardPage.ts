import { frameworkText } from '#core/texts/frameworkText';
import { partWithId } from '#kit/document/elements/partWithId';
import { writeTitle } from '../currentWorkspace';

const homePage = 'vq-al-card__home-page';
const workspacePage = 'vq-al-card__ws-page';

/** Gives the header its look for the landing page or for a workspace. */
export function markHeader(isHome: boolean): void {
  partWithId('HEADER_DIV').toggleClass(homePage, isHome).toggleClass(workspacePage, !isHome);
}

export function showHomePage(): void {
  writeTitle(frameworkText('VARNEL_TECHNOLOGY'));
  markHeader(true);
}
