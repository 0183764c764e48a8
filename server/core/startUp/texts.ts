import type { Marketplace } from '../marketplace';
import { scriptValue } from '../transport/answer';

export const textsScript = ({ texts }: Marketplace) =>
  Object.entries(texts)
    .map(([bundle, entries]) => {
      const key = bundle === 'framework' ? 'VRB.getFWBundleKey()' : scriptValue(bundle);
      return `VRB.addBundle(${key}, ${scriptValue(entries)});`;
    })
    .join('\n');
