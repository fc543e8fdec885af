/** The keyboard once more, on views of hosts that make use of the freedom that the contract leaves them. */
import { device, isIOS, MANNERS } from '@veltrane/phone';
import './keyboard.phone.test';

// On iOS, a view that names no text leaves some of it to guessing.
device.manners = MANNERS.filter((one) => !(isIOS && one === 'namesNoText'));
