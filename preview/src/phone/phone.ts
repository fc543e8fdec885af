import { directionOf, type Choices } from '../choices';
import { Host, type HostOptions } from '../host/host';
import { setColorScheme } from '../native/appearance';
import { setPlatform } from '../native/platform';
import { setDirection } from '../native/services';
import { setTextScale } from '../native/text';

export type PhoneOptions = Pick<Choices, 'platform' | 'scheme' | 'locale' | 'dir' | 'textSize'>;

/** Makes this page the chosen phone, and answers with the host on it. */
export function setUpPhone(options: PhoneOptions, hostOptions?: HostOptions): Host {
	const { platform, scheme, locale, textSize, dir = directionOf(locale) } = options;
	setPlatform(platform);
	setDirection(dir);
	setTextScale(textSize);
	const isDark = setColorScheme(scheme) === 'dark';
	return new Host({ ...hostOptions, platform, isDark });
}
