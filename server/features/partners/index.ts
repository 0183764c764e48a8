import type { Feature } from '../../core/feature';
import { partnerLinks } from './links';
import { helpPage, partnerPage, picture } from './pages';

/** Replaces the marketplace's other web applications and its help pages. */
export const partners: Feature = {
  details: { globals: partnerLinks },
  routes: {
    '/market/*': partnerPage,
    '/market/pictures/*.svg': picture,
    '/fulfilment/help_files/en_US/*': helpPage,
  },
};
