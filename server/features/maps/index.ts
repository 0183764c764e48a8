import type { Feature } from '../../core/feature';
import { notFound } from '../../core/transport/page';
import { drawTile, isKind } from './drawTile';

/** Replaces a map service: it draws each piece of a map when the app asks for it. */
export const maps: Feature = {
  routes: {
    '/tiles/*.svg': ({ path }) => {
      const [, kind = '', ...numbers] =
        /^\/tiles\/(\w+)\/(\d+)\/(\d+)\/(\d+)\.svg$/.exec(path) ?? [];
      if (!isKind(kind)) return notFound();
      const [zoom = 0, column = 0, row = 0] = numbers.map(Number);
      return {
        type: 'image/svg+xml',
        body: drawTile({ kind, zoom, column, row }),
        headers: { 'Cache-Control': 'max-age=86400' },
      };
    },
  },
};
