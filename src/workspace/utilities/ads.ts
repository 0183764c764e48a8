import type { Owner } from '#core/components/lifetime';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqJsutil {
    loadDefaultAds: typeof loadDefaultAds;
  }
}

/** Names the image, alone or together with what else the page of the ads reads. */
type Ad = string | readonly string[];

interface AdFrame extends Pick<Owner, 'own'> {
  setSrc(address: string, isMasked: boolean): void;
}

const showTime = 5000;

/** Only the comma between the fields of an ad stays as it is. */
const writeAd = (ad: Ad): string => [ad].flat().map(encodeURIComponent).join(',');

/** Shows one ad, or several in turn for as long as the frame is there. */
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
