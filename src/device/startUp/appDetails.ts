import { MessageBus } from '#core/bus/messageBus';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { apply } from '#core/values/copy';
import { stringToBoolean } from '#core/values/flags';
import { ns } from '#core/values/namespace';
import { readSignOnAnswer } from '../signOn/signOnAnswer';
import { controllerAddress } from './controllerAddress';
import { followDeepLink } from './deepLink';
import { markAppDetailsRequested } from './detailsRequest';

type Details = Record<string, unknown>;

declare global {
  interface VqRoot {
    userDetails?: Details;
    zav: VqZav;
  }
  /** The marketplace's screens share these values. */
  interface VqZav {
    [name: string]: unknown;
    /** Holds the server's configuration values. */
    globals?: Details;
  }
}

/**
 * Requests the details of the user and the marketplace's values. The start does not wait for them.
 */
export const getAppDetails = (): Promise<void> => requestDetails(true);

/** The answer to the sign-on, which tells how the user's last payment has ended. */
let signOnAnswer: Details = {};

export const detailsRequest = () => ({
  url: controllerAddress(),
  params: {
    INPUT_ACTION: 'APP_DETAILS',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    PAGE_CODE_TYPE: 'APPDETAILS_HYBRID',
    PRODUCT_NAME: 'VARNEL',
  },
});

type Answer = { JSON_MAP?: Details | null };

/** Resolves with nothing if no details have come. */
const loadDetails = (isFirst: boolean) =>
  new Promise<Answer | undefined>((resolve) => {
    ajax({
      ...detailsRequest(),
      // The user has been told of the first failure, and is busy with something else by now.
      syncMode: isFirst,
      failureMessage: isFirst,
      success(answer: Answer) {
        if (!serverError(answer)) resolve(answer);
      },
      complete: () => resolve(undefined),
    });
  });

async function requestDetails(isFirst: boolean): Promise<void> {
  const end = markAppDetailsRequested();
  const [kept, answer] = await Promise.all([readSignOnAnswer(), loadDetails(isFirst)]);
  signOnAnswer = kept;
  try {
    if (answer) zavUserDetails(answer.JSON_MAP);
    else requestLater();
  } finally {
    end(Boolean(answer));
  }
}

const occasions = ['vq.env.network.stateChanged', 'onWorkspaceSwitch'];

/** Requests the details again when the connection is back, or with the next workspace. */
function requestLater(): void {
  const scope = {};
  const tryAgain = () => {
    if (needs.networkState !== 'ACTIVE') return;
    for (const event of occasions) MessageBus.unsubscribe(event, 'appDetails', scope);
    requestDetails(false);
  };
  for (const event of occasions) MessageBus.subscribe(event, 'appDetails', scope, tryAgain);
}

/** The members of `vq.zav`, by the names that the server uses. */
const dashboardData = {
  sysTxnTrendData: 'sysTxnsTrend',
  sysProdTrend: 'sysProd6MonthTrend',
  sysServTrend: 'sysServ6MonthTrend',
  sysProdLocTrend: 'sysProdLocationTrend',
  sysServLocTrend: 'sysServLocationTrend',
  sysCatgTop10ValueTrend: 'sysCatgTop10ValueTrend',
  sysCatgTop10CountTrend: 'sysCatgTop10CountTrend',
  categoryCount: 'categoryCount',
  categoryValue: 'categoryValue',
  productCount: 'productCount',
  serviceCount: 'serviceCount',
  monthlyOrderViewData: 'monthlyOrderViewData',
  sellerRatingData: 'sellerRatingData',
  sellerReportingData: 'sellerReportingData',
};

const sellerFlags = [
  'slrDefaulterInd',
  'slrDisabledInd',
  'slrSuspendedInd',
  'slrWatchlistInd',
  'slrBlacklistInd',
  'slrFlaggedInd',
];

/** Sets the global values that the marketplace's screens read without another request. */
export function zavUserDetails(given?: Details | null): void {
  const details = given ?? {};
  const zav = ns('vq.zav') as VqZav;
  const user = (details.userDetails ?? {}) as Details;
  // Screens may already have references to both records, so these are filled and not replaced.
  vq.userDetails = apply(vq.userDetails ?? {}, user);
  zav.globals = apply(zav.globals ?? {}, details.globals ?? {});
  apply(zav.globals, {
    userName: user.firstName,
    ...Object.fromEntries(sellerFlags.map((name) => [name, stringToBoolean(user[name])])),
    slrReason: user.slrReason,
    migratedUserFlag: details.migratedUserFlag,
    Language: details.Language,
  });
  apply(zav, {
    isAadharValid: stringToBoolean(details.isAadharValid),
    isProfileUpdateFlag: stringToBoolean(details.isProfileUpdateFlag),
    isProfileUpdateMsg: details.isProfileUpdateMsg,
    hasOrders: stringToBoolean(user.hasOrders),
  });
  followDeepLink(zav);
  for (const [name, member] of Object.entries(dashboardData)) zav[member] = details[name];
  const { orderPaymentStatus, orderPaymentContractNumber } = signOnAnswer;
  apply(zav, {
    vendorAssessmentCompleted: stringToBoolean(details.vendorAssessmentCompleted),
    sellerHomeData: Number.parseFloat(String(details.sellerHomeData)),
    orderPaymentStatus: orderPaymentStatus || 'null',
    orderPaymentContractNumber: orderPaymentContractNumber || 'null',
    bulletinmessage: details.bulletinmessage,
  });
}

Object.assign(globalThis, { getAppDetails, zavUserDetails });
