import './VQ_METADATA_JS';
