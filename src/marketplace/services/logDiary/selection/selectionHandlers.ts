import './reload';
