import type { Owner } from '#core/components/lifetime';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqJsutil {
    loadDefaultAds: typeof loadDefaultAds;
  }
}

/** The name of the image, alone or with other values that the page of the ads reads. */
type Ad = string | readonly string[];

interface AdFrame extends Pick<Owner, 'own'> {
  setSrc(address: string, isMasked: boolean): void;
}

const showTime = 5000;

/** Encodes the fields of an ad, but not the comma between them. */
const writeAd = (ad: Ad): string => [ad].flat().map(encodeURIComponent).join(',');

/** Shows one ad, or several in turn until the frame is removed. */
export function loadDefaultAds(ads: readonly Ad[], _position: number, frame: AdFrame): void {
  const page = joinAddress(workspaceMetadata.getContextRoot(), 'WuxAdsSrc.jsp');
  const addresses = ads.map((ad) => `${page}?ADS_IMAGE=${writeAd(ad)}`);
  let shown = 0;
  function showNext(): void {
    const address = addresses[shown++ % addresses.length];
    if (address) frame.setSrc(address, false);
  }
  showNext();
  if (addresses.length < 2) return;
  const timer = setInterval(showNext, showTime);
  frame.own(() => clearInterval(timer));
}

vq.jsutil.loadDefaultAds = loadDefaultAds;
