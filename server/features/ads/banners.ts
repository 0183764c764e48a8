/*
 * Draws the banner of an ad as an HTML page with a gradient, so no picture files are needed.
 * `bannerPage` cuts the last comma and what follows from the address field, looks up the rest in
 * `banners` and hands the result to `drawn`. So `pickup.png,1` finds `pickup.png`, and a name may
 * itself contain commas.
 */
import type { Route } from '../../core/feature';
import { type Answer, htmlType } from '../../core/transport/answer';
import { html } from '../../core/transport/page';

interface Banner {
  title: string;
  text: string;
  /**
   * Two colours with a comma between them, as they go into `linear-gradient` after the angle.
   */
  colours: string;
}

/**
 * Stands in for every name that isn't in the map, so a request with an unknown or missing name
 * still gets a page.
 */
const ownBanner: Banner = {
  title: 'Sample marketplace',
  text: 'Sellers and buyers meet here, from the offer to the payment.',
  colours: '#14508c, #0e3a66',
};

/** The names with a banner of their own. */
const banners = new Map<string, Banner>([
  [
    'pickup.png',
    {
      title: 'Parcels fetched at your door',
      text: 'Book a pickup before noon, and the goods leave on the same day.',
      colours: '#0f6b4f, #0a4a37',
    },
  ],
  [
    'credit.png',
    {
      title: 'Credit against your open invoices',
      text: 'Sample Bank pays today what your buyers owe you next month.',
      colours: '#7a3b00, #552900',
    },
  ],
  [
    'hindi.png',
    {
      title: 'बाज़ार अब हिन्दी में',
      text: 'अपने ऑर्डर और भुगतान हिन्दी में देखें।',
      colours: '#5b2a86, #3f1d5d',
    },
  ],
]);

const drawn = ({ title, text, colours }: Banner): Answer => ({
  type: htmlType,
  body: html`<!doctype html>
<html>
<head>
<meta charset="utf-8">
<title>${title}</title>
<link rel="icon" href="data:,">
<style>
body {
  box-sizing: border-box;
  min-height: 100vh;
  margin: 0;
  padding: 16px 24px;
  display: flex;
  flex-direction: column;
  justify-content: center;
  background: linear-gradient(135deg, ${colours});
  color: #fff;
  font: 15px/1.5 system-ui, sans-serif;
}
h1 { margin: 0 0 4px; font-size: 22px; line-height: 1.3; }
p { margin: 0; }
</style>
</head>
<body>
<h1>${title}</h1>
<p>${text}</p>
</body>
</html>
`.text,
});

/** The address has the name of the picture, a comma and a second text. */
export const bannerPage: Route = ({ fields: { ADS_IMAGE = '' } }) =>
  drawn(banners.get(ADS_IMAGE.replace(/,[^,]*$/, '')) ?? ownBanner);
