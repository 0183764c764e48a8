import { createHash } from 'node:crypto';
import type { Answer } from './answer';
import type { SampleRequest } from './request';

/**
 * Lets the browser keep a file, so that it is sent only once. Before it uses its copy the browser asks the server,
 * unless `keeping` says otherwise, since a new build may have changed the file.
 */
export function withValidator(
  answer: Answer,
  request: SampleRequest,
  keeping = 'no-cache',
): Answer {
  const ETag = `"${createHash('sha256').update(answer.body).digest('base64url')}"`;
  const headers = { 'Cache-Control': keeping, ETag };
  const isCurrent = request.headers['if-none-match'] === ETag;
  return isCurrent ? { ...answer, headers, status: 304, body: '' } : { ...answer, headers };
}
