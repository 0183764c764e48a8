import { vq } from '#core/root';
import { ns } from '#core/values/namespace';
import { htmlDecode } from '#core/values/texts';
import { decodeForTemplates } from '../values/decodeTexts';

type Details = Record<string, unknown>;

declare global {
  interface VqZav {
    userDetails: typeof userDetails;
  }
}

let details: Details = {};

const text = (name: string): string => String(details[name] ?? '');

const isOfType = (type: string): boolean => text('userType').toLowerCase() === type;

/** The details of the signed-in user. They are empty until the server has sent them. */
export const userDetails = {
  setDetails(record: Details): void {
    details = record;
  },
  /** Returns a detail with its texts as people read them, since requests send names and addresses back. */
  getDetails: (name: string): unknown => decodeForTemplates(details[name]),
  getUserId: () => text('userId'),
  getPrimaryOrgId: () => text('primaryOrgId'),
  /** The names of the user's groups, separated by commas. */
  getGroupName: () => text('groupName'),
  isInGroup: (...names: string[]): boolean =>
    htmlDecode(text('groupName'))
      .split(',')
      .some((group) => names.includes(group)),
  getUserType: () => text('userType'),
  isAdmin: () => isOfType('admin'),
  isSeller: () => isOfType('seller'),
  isHelpDesk: (): boolean => userDetails.isAdmin() && userDetails.isInGroup('HELPDESK ADMIN'),
  getLastLoginDate: () => text('lastLoginDate'),
};

// The start-up's answer may still be to come, and is then written into this record.
vq.userDetails ??= {};
userDetails.setDetails(vq.userDetails);
Object.assign(ns('vq.zav'), { userDetails });
