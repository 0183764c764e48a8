/*
 * Holds the places and weekdays that the forms offer, and checks a state and city together.
 */
import { options } from '../../builders/forms';

export const states = { MH: 'Maharashtra', UP: 'Uttar Pradesh', KL: 'Kerala' };

export const citiesByState = {
  MH: options({ MU: 'Mumbai', NG: 'Nagpur', PN: 'Pune' }),
  UP: options({ AG: 'Agra', KN: 'Kanpur', LK: 'Lucknow' }),
  KL: options({ KO: 'Kochi', KZ: 'Kozhikode' }),
};

/**
 * The comparison is strict: MH with PN is true, while MH with KO, or a missing city, is false.
 */
export const liesIn = (state: unknown, city: unknown): boolean =>
  Object.entries(citiesByState).some(
    ([key, cities]) => key === state && cities.some(({ rawKey }) => rawKey === city),
  );

export const weekdays = { MO: 'Mon', TU: 'Tue', WE: 'Wed', TH: 'Thu', FR: 'Fri', SA: 'Sat' };
