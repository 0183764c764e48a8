import '../metadata/sync/metadataSync';
