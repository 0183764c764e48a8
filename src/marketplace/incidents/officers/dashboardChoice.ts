import { vq } from '#core/root';
import { ns } from '#core/values/namespace';
import { zav } from '../../common/zav';

export interface OfficerRow {
  DCEO_ID?: string;
  FIRST_NAME?: string;
  LAST_NAME?: string;
}

declare global {
  interface VqZav {
    /** The status of the counter that the user has chosen. */
    decoIncidentStatus?: string;
  }
  interface Zav {
    IMdashboard: {
      DCEO_ID?: string;
      /** True once an officer has been chosen. */
      dceoflag?: boolean;
    };
    AdminDashbordClickedUserName?: string;
  }
}

ns('zav.IMdashboard');

interface DashboardChoice {
  officerId?: string;
  officerName?: string;
  status?: string;
}

/** Other screens have the same widgets, but no choices. */
const isOnDashboard = (): boolean => document.querySelector('.DCEO_EMPTY_APP') !== null;

/** Returns what the user has chosen on the officers' dashboard, while that is on the screen. */
export function dashboardChoice(): DashboardChoice {
  if (!isOnDashboard()) return {};
  const { DCEO_ID, dceoflag } = zav.IMdashboard;
  return {
    ...(dceoflag && { officerId: DCEO_ID, officerName: zav.AdminDashbordClickedUserName }),
    status: vq.zav.decoIncidentStatus,
  };
}

export function chooseOfficer({ DCEO_ID, FIRST_NAME, LAST_NAME }: OfficerRow): void {
  Object.assign(zav.IMdashboard, { DCEO_ID, dceoflag: true });
  zav.AdminDashbordClickedUserName = [FIRST_NAME, LAST_NAME].filter(Boolean).join(' ');
}

/** The dashboard opens with the figures of all officers. */
export function forgetOfficer(): void {
  Object.assign(zav.IMdashboard, { DCEO_ID: undefined, dceoflag: false });
  zav.AdminDashbordClickedUserName = undefined;
}
