/*
 * Checks which file names pass as pictures, and how the address of a picture request follows from
 * the metadata. The second test switches the shared preferences step by step, so each expectation
 * rests on the setters before it.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { isPictureName } from './pictureName';
import { isPictureSentAsData, pictureAddress, pictureRequest } from './userPicture';

afterEach(() => vi.unstubAllGlobals());

// Only the ending after the last dot counts, in either case; "me." passes with an empty one.
it.each([
  ['me.PNG', true],
  ['my.summer.jpeg', true],
  ['me.', true],
  ['me.pdf', false],
  ['png.exe', false],
  ['picture', false],
])('%s is a picture: %s', (name, expected) => {
  expect(isPictureName(name)).toBe(expected);
});

it('asks the server that the app knows, and writes whole addresses for a browser', () => {
  vi.stubGlobal('getDomainUrl', () => 'https://phone.example/fulfilment/');
  workspaceMetadata.setContextRoot('https://shop.example/fulfilment/');
  preferences.setpictureUploadServletPath('/PictureServlet');
  systemPreferences.setHybrid('true');
  // The context root is already set here, yet the app's own domain wins while hybrid is on.
  expect(pictureRequest().url).toBe('https://phone.example/fulfilment/PictureServlet?');
  systemPreferences.setHybrid('false');
  expect(isPictureSentAsData()).toBe(false);
  const address = new URL(pictureAddress('GET'));
  expect(address.origin + address.pathname).toBe('https://shop.example/fulfilment/PictureServlet');
  // The time differs with each run, so only the shape of its date is compared.
  expect(Object.fromEntries(address.searchParams)).toEqual({
    imgHandle: 'GET_USER_IMAGE',
    INPUT_ACTION: 'PICTURE_PROCESS_ACTION',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_SUB_PRODUCT: 'VARNEL',
    PAGE_CODE_TYPE: 'PICTURE_PROCESS',
    PRODUCT_NAME: 'VARNEL',
    timeout: expect.stringMatching(/^\w{3} \w{3} \d\d \d{4}/),
  });
  // Hybrid is still off, so the device alone turns the answer.
  systemPreferences.setDevice('T');
  expect(isPictureSentAsData()).toBe(true);
});
