import { keepFile, keepFileAt } from '../native/files';

/** Puts a picture on the phone, or on the site when it is given an address there. */
export async function addPicture(width: number, height: number, address?: string): Promise<string> {
	const canvas = new OffscreenCanvas(width, height);
	canvas.getContext('2d')!.fillRect(0, 0, width, height);
	const file = new File([await canvas.convertToBlob()], 'picture.png', { type: 'image/png' });
	if (!address) return keepFile(file);
	keepFileAt(address, file);
	return address;
}
