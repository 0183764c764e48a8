/*
 * Lets a test load a built package in a real browser: one function starts Chromium, the other
 * answers a made-up origin from a folder on disk. The route has to be set before the page goes
 * there, since no server stands behind the name.
 */
import path from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { findBrowser } from '../../scripts/browser.mjs';

export const launchBrowser = () => chromium.launch({ executablePath: findBrowser() });

const origin = 'http://package.test/';
const emptyPage = '<!doctype html><html lang="en"><head><title>Package</title></head></html>';

/** Serves a built package folder to one browser context, without a server. */
export async function openPackage(context: BrowserContext, folder: string): Promise<Page> {
  await context.route(`${origin}**`, (route) => {
    const { pathname } = new URL(route.request().url());
    // The root gives the test an empty document at this origin; another path is read from the
    // folder, so /a.js comes from a.js inside it.
    if (pathname === '/') return route.fulfill({ body: emptyPage, contentType: 'text/html' });
    return route.fulfill({ path: path.join(folder, pathname) });
  });
  const page = await context.newPage();
  await page.goto(origin);
  return page;
}
