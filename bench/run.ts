import '@veltrane/phone/builtins';
import './models';
