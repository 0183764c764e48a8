import { vq } from '#core/root';

interface MediaSettings {
  /** Is that of pictures from the camera, up to 100. */
  quality: number;
  width: number;
  height: number;
  /** Lists the sources for callers that want none in particular. */
  sourceType: string[];
  /** A new file goes to the end of a form's list, and not to its start. */
  appendToList?: boolean;
}

declare global {
  /** Holds groups of settings that an installation may replace. */
  interface VqComponentProperties {
    MEDIA: MediaSettings;
  }
  interface VqRoot {
    componentproperties: VqComponentProperties;
  }
}

const usualSettings: MediaSettings = {
  quality: 75,
  width: 1024,
  height: 1024,
  sourceType: ['camera', 'gallery', 'files'],
};

vq.componentproperties ??= {} as VqComponentProperties;
vq.componentproperties.MEDIA ??= usualSettings;

/** An installation may name only the settings that it changes. */
export const mediaSettings = (): MediaSettings => ({
  ...usualSettings,
  ...vq.componentproperties.MEDIA,
});
