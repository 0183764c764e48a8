import '../workspace/multiApp/tabContainer';
