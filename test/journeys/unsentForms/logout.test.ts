/*
 * Logs out as one user of each kind and checks what the confirmation says and what the logout
 * ends. `logOut` holds the step that brings up the question for each user, and its entries are
 * also the cases of two tests. The same question gains a sentence when typed text would be lost or
 * when a request has no answer yet, so the tests compare its text with and without that state.
 * They first refuse and look at what stayed, then go on. The last test looks at a second session
 * after the logout.
 */
import { expect, it } from 'vitest';
import { proofFor } from '#server/testClient';
import { startSession } from '../../startSession';
import { openForms, press, type Step } from './openForms';

const loss = 'What you entered will be lost.';

/**
 * On the phone, the entry for the logout is in a menu that has to be opened first.
 */
const logOut: Record<string, Step> = {
  seller1: async (page) => {
    await press('.zav-head__menu')(page);
    await press('[data-zav-do=logout]:visible')(page);
  },
  desk1: press('button', 'Log out'),
  touch1: press('.default_logout'),
  web1: press('button', 'Log out'),
};

it.each(Object.entries(logOut))(
  'the one question before a logout tells %s what that would lose',
  async (user, leave) => {
    const { page, atRest, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    const question = page.getByRole('dialog').filter({ hasText: 'Do you want to log out?' });
    await open('Fields');
    await leave(page);
    // `innerText` waits for the question, so the missing sentence is judged on a dialog that is
    // really there.
    expect(await question.innerText()).not.toContain(loss);
    await question.getByRole('button', { name: /No|Cancel/ }).click();
    await question.waitFor({ state: 'hidden' });

    // The text comes from real key presses after a click, as it would from a user.
    await title.click();
    await page.keyboard.type('Chair');
    await leave(page);
    await question.getByText(loss).waitFor();
    await question.getByRole('button', { name: /No|Cancel/ }).click();
    await question.waitFor({ state: 'hidden' });
    await atRest();
    expect(await title.inputValue()).toBe('Chair');

    // The text is still unsaved, yet one Yes is enough: no second question about the loss follows.
    await leave(page);
    await question.getByRole('button', { name: 'Yes' }).click();
    const end = page.getByRole('dialog').filter({ hasText: 'You are logged out.' });
    // At the desk and on the web, a message has to be closed before the start page loads. The
    // other two get there by themselves.
    if (user.startsWith('desk') || user.startsWith('web')) {
      await end.getByRole('button', { name: 'OK' }).click();
    }
    await page.waitForURL('**/index.html');
  },
);

// The others have to wait for the answer, since the page is covered until then.
it.each(['seller1', 'web1'])(
  'the question before a logout tells %s of a step without an answer',
  async (user) => {
    const leave = logOut[user] as Step;
    const { page, server, atRest, open } = await openForms(user);
    const question = page.getByRole('dialog').filter({ hasText: 'Do you want to log out?' });
    await open('Rows');
    const papers = page.locator('[data-item-id="PAPERS"] input[type=file]').last();
    const buffer = Buffer.from('x');
    await papers.setInputFiles({ name: 'quote.pdf', mimeType: 'application/pdf', buffer });
    const quote = { INPUT_ACTION: 'SEND_QUOTE' };
    // Both the wait and the hold are in place before the button is pressed. The request then goes
    // out, but its answer stays away until `release`.
    const sent = server.next(quote);
    const release = server.hold(quote);
    await press('button', 'Send the quote')(page);
    await sent;
    await leave(page);
    await question.getByText('may not be saved').waitFor();
    await question.getByRole('button', { name: /No|Cancel/ }).click();
    release();
    await page.getByRole('dialog').getByText('Your quote is sent.').waitFor();
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
    await atRest();
    // The answer has arrived, so the same question must no longer warn.
    await leave(page);
    expect(await question.innerText()).not.toContain('may not be saved');
  },
);

it.each(Object.entries(logOut))(
  'a logout also ends the session in which %s has signed on in another window, but not that of another user',
  async (user, leave) => {
    // The first round signs on the same user a second time, the next one seller2, who is none of
    // the users in `logOut`.
    for (const name of [user, 'seller2']) {
      const { page, server, context } = await openForms(user);
      const cookie = await startSession(context, server, name);
      await leave(page);
      const question = page.getByRole('dialog').filter({ hasText: 'Do you want to log out?' });
      await question.getByRole('button', { name: 'Yes' }).click();
      // The closing message is expected only if the second session belongs to the user who logs
      // out.
      if (name === user && /desk|web/.test(user)) {
        await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
      }
      await page.waitForURL('**/index.html');
      // Has to hold for the user's own second session and must not hold for that of seller2, so
      // one line checks both rounds.
      expect(proofFor(server, cookie)._asywnmb === '').toBe(name === user);
    }
  },
);
