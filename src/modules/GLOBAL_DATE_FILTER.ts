import '#forms/dateFilter/filterForm';
