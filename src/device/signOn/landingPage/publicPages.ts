import { openOverApp } from '../../facades/browser/leaveApp';
import { getQevUrl, setting } from '../../settings/settings';

const signOnPage = 'doLogin';

/** Opens the marketplace's public pages, which the links on this page name by their keys. */
export function openPublicPages(): void {
  document.addEventListener('click', (event) => {
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href^="#"]');
    if (!link) return;
    event.preventDefault();
    const key = link.hash.slice(1);
    const folder = key === signOnPage ? getQevUrl() : setting('public-pages');
    openOverApp(folder + key);
  });
}
