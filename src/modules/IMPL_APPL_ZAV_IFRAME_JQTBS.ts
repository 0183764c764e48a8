import '#kit/layouts/marketplaceLayouts';
import '#phone/heads/frame/frameHeader';
import '#phone/heads/frame/frameFooter';
