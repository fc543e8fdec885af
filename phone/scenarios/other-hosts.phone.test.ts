/** Repeats the keyboard scenarios with a rich-text view that uses every freedom of its contract. */
import { device, isIOS, MANNERS } from '@veltrane/phone';
import './keyboard.phone.test';

// `namesNoText` is left out on iOS, because the editor then has to guess part of the text.
device.manners = MANNERS.filter((one) => !(isIOS && one === 'namesNoText'));
