import { page } from '#core/server/page';

/** Adds to the question before a logout what the user would lose with that, since nothing asks them afterwards. */
export const logoutQuestion = (question: string): string =>
  `${question}\n${page.lossNotice()}`.trimEnd();
