import '#core/compatibility/olderPortal';
