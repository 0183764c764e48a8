import '#workspace/multiApp/tabContainer';
