import type { Action, Feature } from '../../core/feature';
import { merge } from '../../core/merge';

/** Merges the features' details. The user's own override them, and a test's override all. */
export const appDetails: Action = (_, context) => {
  const { features, user, options } = context;
  const detailsOf = ({ details }: Feature): object | undefined =>
    typeof details === 'function' ? details(context) : details;
  const parts = [...features.map(detailsOf), user.details, detailsOf(options)];
  return { JSON_MAP: parts.reduce<object>((all, part) => merge(all, part), {}) };
};
