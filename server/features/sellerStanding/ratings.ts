import type { Context } from '../../core/marketplace';
import { detailOf } from '../../core/sessions/roles';
import { SELLER } from '../orders/records/parties';

const goodRating = {
  OVERALL_RATING: 4.35,
  QUALITY_RATING: 4.8,
  COVERAGE_RATING: 3.7,
  DELIVERY_RATING: 4.3,
  RELIABILITY_RATING: 4.6,
};

/** Buyers rate what they have received, so a seller without orders has no rating. */
export const ratingsOf = ({ user }: Context) => ({
  records: detailOf(user, 'primaryOrgId') === SELLER.orgId ? [goodRating] : [],
});
