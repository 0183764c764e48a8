import '#desktop/views/ads/adsView';
