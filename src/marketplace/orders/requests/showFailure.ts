import { htmlEncode } from '#core/values/texts';
import { showError } from '../../common/screens/dialogBox';
import type { OrderResult } from './answers';

/** Shows why the server has refused a step, or the given text when it doesn't say. */
export const showFailure = ({ message }: OrderResult, otherwise: string): void =>
  showError(htmlEncode(message) || otherwise);

/** Tells of a request for a service that was lost, or that has ended without a reason. */
export const showServiceFailure = (): void =>
  showError('Something went wrong. Plesse try again later.');
