import type { Binding } from '../startUp/bindings';
import type { Settings } from '../startUp/preferences';
import type { Fields } from '../transport/request';

/** A row of the table of users. */
export interface User {
  /** The user signs on with this name. */
  name: string;
  /** The sign-on page says who the user is, and what to try as this user. */
  about?: { role: string; toTry: string };
  /** The binding draws the user's screens, and brings the settings that it needs. */
  binding: Binding;
  /** The ids of the user's workspaces. The app starts on the first. */
  workspaces: string[];
  /** These win over the standard settings and over those of the binding. */
  settings?: Settings;
  /** The user has saved these views before, each by a request with these fields. */
  savedViews?: Fields[];
  /** These win over the app details that the features declare. */
  details: { userDetails: UserDetails; [name: string]: unknown };
}

interface UserDetails {
  userId: string;
  userType: string;
  [name: string]: unknown;
}
