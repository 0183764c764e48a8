/*
 * Checks, with both request functions mocked, that a successful acknowledgement marks the chosen
 * reason whatever ids the answer names.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { sendChange, sendRequest } from '../common/requests/sendRequest';
import { acknowledge, isAcknowledged, loadReasons, reasons } from './reasons';

vi.mock('../common/requests/sendRequest', () => ({ sendRequest: vi.fn(), sendChange: vi.fn() }));

const answerOf = (data: object) => ({ responseCode: 'Success', message: { data } });

const answerWith = (data: object) => vi.mocked(sendChange).mockResolvedValueOnce(answerOf(data));

it.each([
  ['the reason', { scnAckFlagData: [{ responseId: '502' }] }],
  ['an earlier one', { scnAckFlagData: [{ responseId: 501 }] }],
  ['an unknown one', { scnAckFlagData: [{ responseId: 7 }] }],
  ['nothing', { scnAckFlagData: [{ responseId: '' }] }],
  ['no list', {}],
])('a reason counts as acknowledged when the answer names %s', async (_named, data) => {
  // The list lives on the shared vq.zav, so it would otherwise carry over from the case before.
  vq.zav.ackData = undefined;
  const showCauseReasons = [{ response_id: 501 }, { response_id: 502 }];
  vi.mocked(sendRequest).mockResolvedValueOnce(answerOf({ showCauseReasons }));
  await loadReasons();
  answerWith({ scnAckFlagData: [{ responseId: 501 }] });
  // The id is text here but a number in the list, as with a real button. Only 501 is marked, so
  // 502 is still open for the answer under test.
  await acknowledge('501');
  expect(reasons().map(isAcknowledged)).toEqual([true, false]);
  answerWith(data);
  // If the answer names 7, no reason matches it, but 502 is marked because it was chosen.
  await acknowledge('502');
  expect(reasons().map(isAcknowledged)).toEqual([true, true]);
});
