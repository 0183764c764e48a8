import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Answer } from '../answer';
import { fieldsOf, type SampleRequest } from '../request';
import type { Session } from '../sessions';

const algorithm = 'aes-128-cbc';

/** The app expects the key itself as initialisation vector. */
export function seal(text: string, key: Buffer): string {
  const cipher = createCipheriv(algorithm, key, key);
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64');
}

function open(sealed: string, key: Buffer): string {
  const decipher = createDecipheriv(algorithm, key, key);
  return decipher.update(sealed, 'hex', 'utf8') + decipher.final('utf8');
}

/** A sealed request has all its fields in one. They also hold `encrypted`, which tells it apart. */
export function openRequest(request: SampleRequest, key?: Buffer): SampleRequest {
  const { data, ...others } = request.fields;
  if (!key || !data) return request;
  try {
    return { ...request, fields: { ...others, ...fieldsOf(open(data, key)) } };
  } catch {
    // Other requests have a field of this name, too.
    return request;
  }
}

/** The login page may have agreed on a key; only the answer to its login makes use of it. */
const isLogin = ({ path }: SampleRequest, { isSignedOn }: Session) =>
  path === '/VAVIZU/oauth/authenticate' && !isSignedOn;

/** An answer travels as its request did, the login's as the page can read it. */
export function sealAnswer(answer: Answer, request: SampleRequest, session?: Session): Answer {
  if (!session?.sealingKey || (answer.status ?? 200) !== 200) return answer;
  if (request.fields.encrypted !== 'true' && !isLogin(request, session)) return answer;
  const data = seal(String(answer.body), session.sealingKey);
  const body = JSON.stringify({ status: 'SUCCESS', data, statuscode: 200 });
  return { ...answer, type: 'application/json', body };
}
