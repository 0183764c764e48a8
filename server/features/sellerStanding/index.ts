import type { Feature } from '../../core/feature';
import { ratingsOf } from './ratings';
import { standingWidgets } from './screens';
import texts from './texts.json';

/** Serves the tiles with a seller's rating, assessment and open tasks. */
export const sellerStanding: Feature = {
  widgets: standingWidgets,
  details: (context) => ({ sellerRatingData: ratingsOf(context) }),
  texts,
};
