import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Session } from '../sessions/sessions';
import type { Answer } from '../transport/answer';
import { fieldsOf, type SampleRequest } from '../transport/request';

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

/** All fields of a sealed request are in `data`. One of them, `encrypted`, marks it as sealed. */
export function openRequest(request: SampleRequest, key?: Buffer): SampleRequest {
  const { data, ...others } = request.fields;
  if (!key || !data) return request;
  try {
    return { ...request, fields: { ...others, ...fieldsOf(open(data, key)) } };
  } catch {
    // Other requests also have a field with this name.
    return request;
  }
}

/** The login page may have exchanged a key, but only the answer to its login uses it. */
const isLogin = ({ path }: SampleRequest, { account }: Session) =>
  path === '/VAVIZU/oauth/authenticate' && !account;

/** Seals the answer to a sealed request, and to a login whose page has exchanged a key. */
export function sealAnswer(answer: Answer, request: SampleRequest, session?: Session): Answer {
  if (!session?.sealingKey || (answer.status ?? 200) !== 200) return answer;
  if (request.fields.encrypted !== 'true' && !isLogin(request, session)) return answer;
  const data = seal(String(answer.body), session.sealingKey);
  const body = JSON.stringify({ status: 'SUCCESS', data, statuscode: 200 });
  return { ...answer, type: 'application/json', body };
}
