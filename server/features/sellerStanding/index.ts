import type { Feature } from '../../core/feature';
import { ratingsOf } from './ratings';
import { standingWidgets } from './screens';
import texts from './texts.json';

/** Serves the tiles that tell sellers how they stand: rating, assessment and what waits for them. */
export const sellerStanding: Feature = {
  widgets: standingWidgets,
  details: (context) => ({ sellerRatingData: ratingsOf(context) }),
  texts,
};
