import type { Context } from '../marketplace';
import { RequestFault } from '../transport/requestFault';
import type { User } from './user';

export type Role = 'seller' | 'buyer' | 'admin';

const roleNames: Record<Role, string> = {
  seller: 'sellers',
  buyer: 'buyers',
  admin: 'administrators',
};

/** Returns one of the user's details as text, such as `userId` or `primaryOrgId`. */
export const detailOf = (user: User, name: string): string =>
  String(user.details.userDetails[name] ?? '');

export const hasRole = (user: User, ...roles: Role[]): boolean =>
  roles.some((role) => role === detailOf(user, 'userType').toLowerCase());

export const isInGroup = (user: User, group: string): boolean =>
  detailOf(user, 'groupName').split(',').includes(group);

/** Wraps an action or a widget's records, so that only users with these roles are answered. */
export const onlyFor =
  <Request, Result>(roles: Role[], answer: (request: Request, context: Context) => Result) =>
  (request: Request, context: Context): Result => {
    if (hasRole(context.user, ...roles)) return answer(request, context);
    throw new RequestFault(
      `This is for ${roles.map((role) => roleNames[role]).join(' and ')} only.`,
    );
  };

/** Returns the user's organisation. Refuses a request that names another one. */
export function ownOrganisation({ user }: Context, askedId?: string): string {
  const ownId = detailOf(user, 'primaryOrgId');
  if (askedId && askedId !== ownId) throw new RequestFault('This belongs to another organisation.');
  return ownId;
}
