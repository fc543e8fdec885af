import { keepFile, keepFileAt } from '../native/files';

/**
 * Creates a picture and returns its address. The picture is stored on the simulated phone or, if an address
 * is given, on the site.
 */
export async function addPicture(width: number, height: number, address?: string): Promise<string> {
	const canvas = new OffscreenCanvas(width, height);
	canvas.getContext('2d')!.fillRect(0, 0, width, height);
	const file = new File([await canvas.convertToBlob()], 'picture.png', { type: 'image/png' });
	if (!address) return keepFile(file);
	keepFileAt(address, file);
	return address;
}
