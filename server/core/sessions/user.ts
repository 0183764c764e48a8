import type { Binding } from '../startUp/bindings';
import type { Settings } from '../startUp/preferences';
import type { Fields } from '../transport/request';

/** A row of the table of users. */
export interface User {
  /** The name with which the user signs on. */
  name: string;
  /** The description on the sign-on page: who the user is, and what to try. */
  about?: { role: string; toTry: string };
  /** The binding that draws the user's screens, which also gives the settings for it. */
  binding: Binding;
  /** The ids of the user's workspaces. The app starts on the first. */
  workspaces: string[];
  /** These settings override the standard ones and those of the binding. */
  settings?: Settings;
  /** The requests with which the user has saved views before the start. */
  savedViews?: Fields[];
  /** These override the app details that the features declare. */
  details: { userDetails: UserDetails; [name: string]: unknown };
}

interface UserDetails {
  userId: string;
  userType: string;
  [name: string]: unknown;
}
