import '../core/compatibility/olderPortal';
