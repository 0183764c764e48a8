import { isEmpty } from '#core/values/kinds';
import { engine } from '#workspace/templates/engine';

const star = (mark: string): string => `<img src="images/${mark}.png" alt="rating">`;

const numberIn = (value: unknown): number => Number.parseFloat(String(value)) || 0;

export const ratingValues = {
  /** Returns a row of stars, one for each point of the scale. */
  showOverallRating(rating: unknown, scale: number) {
    if (isEmpty(rating)) return '';
    const stars = Math.min(numberIn(rating), scale);
    const marks = Array.from({ length: scale }, (_, index) => {
      if (index + 1 <= stars) return 'star-filled';
      return index < stars ? 'half-filled-star' : 'star-empty';
    });
    return new engine.SafeString(marks.map(star).join(''));
  },

  /** A rating of one star has no bar. */
  ratingBarValue(rating: unknown): string {
    const stars = numberIn(rating);
    if (stars <= 0) return 'bar-zero';
    if (stars <= 2) return 'bar-two';
    if (stars <= 3) return 'bar-three';
    return stars <= 4 ? 'bar-four' : 'bar-five';
  },

  /** A seller without a rating must not seem to have the worst one. */
  roundDecimal: (rating: unknown, places: number) =>
    isEmpty(rating) ? '' : Number(numberIn(rating).toFixed(places)),
  rateToPercent: (rating: unknown, scale: number) => (numberIn(rating) * 100) / scale,
};
