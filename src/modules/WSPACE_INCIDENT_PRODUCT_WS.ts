import './VQ_READY';
import '#marketplace/incidents/product/productForm';
