import { randomUUID } from 'node:crypto';
import type { SampleRequest } from '../transport/request';
import type { Account } from './account';

export interface Session {
  csrfToken: string;
  /** Undefined for a visitor who has not signed on. */
  account?: Account;
  /** The result of the sum that the visitor saw last. */
  captchaResult?: string;
  /** The keys with which the session's pages seal their messages. The one that was used last comes first. */
  sealingKeys?: Buffer[];
}

/** Only the cookie tells to which session a request belongs. */
type Visit = Pick<SampleRequest, 'headers'>;

const idOf = ({ headers }: Visit) =>
  /(?:^|; *)JSESSIONID=([^;]*)/.exec(headers.cookie ?? '')?.[1] ?? '';

export class Sessions {
  readonly #open = new Map<string, Session>();
  readonly #codes = new Map<string, Account>();
  #codeCount = 0;

  /** Returns a sign-on code, with which the app can start one session of this user. */
  issueCode(account: Account): string {
    this.#codeCount += 1;
    const code = `SAMPLE-CODE-${this.#codeCount}`;
    this.#codes.set(code, account);
    return code;
  }

  hasCode(code = ''): boolean {
    return this.#codes.has(code);
  }

  /** Returns the account for which the code was issued. A code can only be used once. */
  spendCode(code = ''): Account | undefined {
    const account = this.#codes.get(code);
    this.#codes.delete(code);
    return account;
  }

  /** Signs a user on and returns the new session's cookie. */
  start(account: Account): string {
    return this.#add({ csrfToken: randomUUID(), account }).cookie;
  }

  /** Visitors have a session even before the sign-on. Only a new session returns a cookie. */
  visit(request: SampleRequest): { session: Session; cookie?: string } {
    const session = this.find(request);
    return session ? { session } : this.#add({ csrfToken: randomUUID() });
  }

  find(request: Visit): Session | undefined {
    return this.#open.get(idOf(request));
  }

  /** Returns whether a token is that of another user, who has left a window open in the same browser. */
  isOthers(token: string | undefined, account: Account): boolean {
    const owner = [...this.#open.values()].find(({ csrfToken }) => csrfToken === token)?.account;
    return owner !== undefined && owner !== account;
  }

  end(request: SampleRequest): void {
    this.#open.delete(idOf(request));
  }

  endAll(): void {
    this.#open.clear();
  }

  #add(session: Session) {
    const id = randomUUID();
    this.#open.set(id, session);
    return { session, cookie: `JSESSIONID=${id}` };
  }
}
