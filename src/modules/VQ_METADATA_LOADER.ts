import '../device/startUp/metadataLoader';
