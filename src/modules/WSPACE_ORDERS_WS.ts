import '#marketplace/orders/list/listHandlers';
