/*
 * Prepares the server's answers to data requests and reads back what was asked. Call answerData
 * before the tested code sends anything, since it also points the controller URL at the path that
 * requestsSent reads.
 */
import { commands } from 'vitest/browser';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

const path = '/records';

export interface Answer {
  records: object[];
  additionalData?: object | null;
  total?: number;
  held?: boolean;
  status?: number;
}

/** Answers the data requests with these, one after the other. The last one stays. */
export async function answerData(...answers: Answer[]): Promise<void> {
  workspaceMetadata.setControllerUrl(path);
  const replies = answers.map(({ records, additionalData, total, held, status }) => {
    // Two records without a total give 2. A total of 0 is kept, since only null and undefined fall
    // back to the count.
    const TOTAL_COUNT = total ?? records.length;
    const value = { ALL_RECORDS: records, TOTAL_COUNT, ADDITIONAL_DATA: additionalData };
    return { body: JSON.stringify({ response: { value } }), held, status };
  });
  await commands.answerRequests(path, ...replies);
}

export const requestsSent = async (): Promise<Record<string, string>[]> =>
  (await commands.requestsSeen(path)).map(({ body }) =>
    Object.fromEntries(new URLSearchParams(body)),
  );
