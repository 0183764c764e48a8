/*
 * Keeps a seller's grade for a supplier in a map that belongs to the user, where the supplier list
 * looks before it falls back to the catalogue's rating. Nothing is stored until the supplier, the
 * user's own firm and the grade have been checked.
 */
import type { Action } from '../../core/feature';
import { detailOf, onlyFor } from '../../core/sessions/roles';
import { perUser } from '../../core/state';
import { type Punctuality, SUPPLIERS } from '../catalogue/suppliers';
import { accepted, refused } from '../forms/submitAnswers';

const grades: Punctuality[] = ['SO', 'SP', 'SU'];

/** The user's own ratings for this year, by the suppliers' ids. */
export const ownRatings = perUser(() => new Map<string, Punctuality>());

/** Keeps the rating. A later one replaces it. */
export const rateSupplier: Action = onlyFor(['seller'], ({ SUPPLIER_ID, RATING }, context) => {
  const supplier = SUPPLIERS.find(({ id }) => id === SUPPLIER_ID);
  // A missing or unlisted RATING gives undefined here, and is refused below.
  const grade = grades.find((one) => one === RATING);
  if (!supplier) return refused('The supplier is not known.');
  if (supplier.id === detailOf(context.user, 'primaryOrgId')) {
    return refused('You cannot rate your own firm.');
  }
  if (!grade) return refused('Choose a rating.');
  ownRatings(context).set(supplier.id, grade);
  return accepted(`Your rating of ${supplier.name} is saved.`);
});
