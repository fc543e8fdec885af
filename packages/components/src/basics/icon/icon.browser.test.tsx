import { SVG } from '@veltrane/drawing';
import { check } from '@veltrane/icons';
import { Text } from 'react-native';
import { expect, it } from 'vitest';

import { draw, page } from '../../testing';
import { Drelvin, Icon } from './index';

it.each([
	['a glyph by its name, at 20', <Icon icon="facebook" />, 20, 1],
	['nothing in the place of a missing glyph', <Icon icon="admin-site" />, 20, 0],
	['a picture at 24', <Icon icon={check} />, 24, 1],
	['a picture at the asked size', <Icon icon={check} size={16} />, 16, 1],
	[
		'a picture as wide as the caller says',
		<Icon icon={check} size={16} width={40} height={40} />,
		40,
		1,
	],
	['a plain drawing', <Icon icon={<SVG width="9" height="9" />} size={30} />, 30, 0],
	[
		'a glyph’s element at its own size',
		<Icon icon={<Drelvin icon="instagram" size={18} />} size={40} />,
		18,
		1,
	],
])('draws %s', async (_case, icon, size, paths) => {
	await draw(icon);
	const drawing = page.querySelector('svg')!;
	expect(drawing.getBoundingClientRect()).toMatchObject({ width: size, height: size });
	expect(drawing.querySelectorAll('path')).toHaveLength(paths);
});

it('hands the size to components and other elements, and draws nothing for no icon', async () => {
	const Sized = ({ size, fill }: { size?: number; fill?: string }) => (
		<Text>{`${size} ${fill} `}</Text>
	);
	await draw([
		<Icon key="a" icon={Sized} fill="red" />,
		<Icon key="b" icon={<Sized />} size={16} />,
	]);
	expect(page.textContent).toBe('24 red 16 undefined ');
	await draw(<Icon icon={undefined} />);
	expect(page.innerHTML).toBe('');
});
