import type { User } from './core/sessions/user';

/** Builds a user for a test. The default is a buyer on the phone without workspaces. */
export const testUser = (name: string, fields: Partial<User> = {}): User => ({
  name,
  binding: 'phone',
  workspaces: [],
  details: { userDetails: { userId: name, userType: 'buyer' } },
  ...fields,
});
