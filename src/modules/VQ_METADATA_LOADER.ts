import '#device/startUp/metadataLoader';
