import '../metadata/moduleLoading/phoneModules';
import '../metadata/viewBase';
