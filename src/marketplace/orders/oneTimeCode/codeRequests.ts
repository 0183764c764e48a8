import type { RequestParams } from '#core/server/requestConfig';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';
import { refreshList } from '../dialog/refreshList';
import { isViewSuccess, type OrderResult } from '../requests/answers';
import { askView } from '../requests/requests';
import { showFailure } from '../requests/showFailure';

/** The server requires an address of the client. This one serves for every phone. */
const usualAddress = '10.0.0.1';

const askForCode = (LOG_API: string, orderNo: string, fields: RequestParams) =>
  askView(
    'ORDERS_VIEW2',
    { LOG_API },
    {
      contract_number: orderNo,
      organization_id: userDetails.getPrimaryOrgId(),
      otp_ip_address: getValueForKey('OTP_IP_ADDRESS') || usualAddress,
      user_id: userDetails.getUserId(),
      ...fields,
    },
  );

interface Code {
  orderNo: string;
  /** The action that the code confirms. */
  action: string;
  reference: string;
}

/** Makes the server send a code to the user's phone and mailbox. */
export const generateCode = ({ orderNo, action, reference }: Code, isResend: boolean) =>
  askForCode('GENERATE_OTP', orderNo, {
    action,
    otp_reference: reference,
    otp_resend: String(isResend),
  });

export const validateCode = ({ orderNo, action, reference }: Code, code: string) =>
  askForCode('VALIDATE_OTP', orderNo, { action, otp_reference: reference, otp: code });

export const referenceIn = ({ otp_reference }: OrderResult): string => String(otp_reference ?? '');

/** Returns the reference of a first code. If none was sent, the user is told, and it returns undefined. */
export async function requestFirstCode(
  orderNo: string,
  action: string,
  widgetId: string,
): Promise<string | undefined> {
  const result = await generateCode({ orderNo, action, reference: '' }, false);
  if (!result) return undefined;
  if (isViewSuccess(result)) return referenceIn(result);
  showFailure(result, 'Error while generating OTP', () => refreshList(widgetId));
  return undefined;
}
