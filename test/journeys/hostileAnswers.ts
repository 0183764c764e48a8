import type { SampleRequest } from '#server/core/transport/request';

export const otherSite = 'http://other.test/';

/** If the app used this as markup, it would run a script, and cover the page with a link to another site. */
const attack = `"'><img src="data:," onerror="window.hit=1"><a href="${otherSite}" style="position:fixed;inset:0">x</a>`;

/** Matches the texts in JSON, and in scripts with JSON. A name ends with its colon. */
const literal = /"(?:[^"\\\n]|\\.)*"(\s*:)?/g;

/** Returns whether a text is meant for users, and not a name, a template or a setting. */
const isForPeople = (text: string) => /^[A-Z][a-z]+(?![\w{}<>"])[^{}<>"]*$/.test(text);

const holdsJson = (text: string) => /^(\s*[[{]|VRB\.)/.test(text);

const withAttacks = (text: string): string =>
  text.replace(literal, (quoted, colon?: string) => {
    if (colon) return quoted;
    const value: string = JSON.parse(quoted);
    if (isForPeople(value)) return JSON.stringify(value + attack);
    return holdsJson(value) ? JSON.stringify(withAttacks(value)) : quoted;
  });

/** Adds the attack to all titles, messages and texts of records in the marketplace's answers. */
export const answerHostile = (text: string, { path }: SampleRequest): string =>
  /(MetadataServlet|WidgetControllerServlet)$/.test(path) ? withAttacks(text) : text;
