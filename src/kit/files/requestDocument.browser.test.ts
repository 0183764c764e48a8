/*
 * Runs `requestDocument` in a browser against prepared answers, to tell an ended session from a
 * real document.
 */
import { expect, it } from 'vitest';
import { commands } from 'vitest/browser';
import { page } from '#core/server/page';
import { replace } from '#test/replace';
import { requestDocument } from './requestDocument';

/**
 * Begins with `<html>` like a page, so only its content type marks it as an export.
 */
const table = '<html><body><table><tr><td>CN-2026-0049</td></tr></table></body></html>';
/**
 * The leading comment must not hide the doctype behind it.
 */
const signOn = '<!-- Sign on --><!DOCTYPE html><form>Name</form>';

it.each([
  ['text/html; charset=UTF-8', signOn, true],
  ['application/vnd.ms-excel', table, false],
  ['application/json', '{"Status":"Session invalid"}', true],
])(
  'an answer of the type %s tells whether the session has ended',
  async (contentType, body, hasEnded) => {
    let left = 0;
    replace(page, 'replace', () => {
      left += 1;
    });
    await commands.answerRequests('/export', { body, contentType });
    const answer = await requestDocument({
      method: 'GET',
      url: '/export',
      contentType: 'text/plain',
    });
    // An ended session leaves the page exactly once and yields no document; otherwise the count
    // stays 0.
    expect([left, answer === undefined]).toEqual([Number(hasEnded), hasEnded]);
  },
);
