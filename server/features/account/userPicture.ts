/*
 * Keeps one picture for each user and sends it back, as raw image bytes or as a data URL in JSON.
 * Both handlers share the record from `pictureOf`, which starts as a copy of the standard picture.
 * Storing overwrites its fields in place, so the next request gets the new picture, while a
 * refused upload leaves the old one.
 */
import { forOwnPages, forSignedOn } from '../../core/sessions/signedOn';
import { perUser } from '../../core/state';
import { htmlType, json } from '../../core/transport/answer';
import { marks } from '../../core/transport/marks';

interface UserPicture {
  type: string;
  content: Buffer;
}

const standardPicture: UserPicture = {
  type: 'image/svg+xml',
  content: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96">
<rect width="96" height="96" fill="#14508c"/>
<circle cx="48" cy="36" r="18" fill="#fff"/>
<path d="M14 96a34 34 0 0 1 68 0" fill="#fff"/>
</svg>`),
};

/**
 * The spread gives each user an object of their own. Without it, `Object.assign` in `storePicture`
 * would change the standard picture itself.
 */
const pictureOf = perUser(() => ({ ...standardPicture }));

const largestPicture = 200 * 1024;

/**
 * Gives the reason for a refusal, or undefined if the file can be stored. A file of exactly
 * 204,800 bytes still passes.
 */
function refusalOf(file?: File): string | undefined {
  if (!file) return 'There is no picture';
  return file.size > largestPicture ? 'The picture is too large.' : undefined;
}

/** Each binding uses another name for the file. The app reads the answer from a page. */
export const storePicture = forOwnPages(async ({ files }, context) => {
  const [file] = Object.values(files).flat();
  const response = refusalOf(file);
  if (file && !response) {
    const content = Buffer.from(await file.arrayBuffer());
    Object.assign(pictureOf(context), { type: file.type, content });
  }
  const result = response ? { success: 'false', data: { response } } : { success: 'true' };
  const body = `<html><head></head><body>${JSON.stringify(result)}</body></html>`;
  return { type: htmlType, body };
});

/** An image on a page gets the picture itself, and the app gets it as data. */
export const sendPicture = forSignedOn(({ headers }, context) => {
  const { type, content } = pictureOf(context);
  if (headers.accept?.startsWith('image/')) return { type, body: content };
  const imageData = `data:${type};base64,${content.toString('base64')}`;
  return json({ response: { imageData, lastModified: marks.now, SERVER_SYNCTIME: marks.now } });
});
