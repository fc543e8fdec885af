import { expect, it } from 'vitest';
import { getSameChange } from './same-change';

const red = { color: { text: 'red' } };
const sand = { color: { text: 'var:preset|color|sand' } };
const sea = { color: { text: 'var:preset|color|sea' } };
const padding = { top: '1px' };

it.each([
	{
		what: "adds a value, and none of the first block's others",
		own: { style: { spacing: { padding } } },
		first: { style: red },
		changed: { style: { ...red, shadow: 'none' } },
		result: { style: { spacing: { padding }, shadow: 'none' } },
	},
	{
		what: 'takes a value away',
		own: { style: { spacing: { padding, margin: '1em' } } },
		first: { style: { spacing: { margin: '2em' } } },
		changed: { style: undefined },
		result: { style: { spacing: { padding } } },
	},
	{
		what: 'replaces a preset that would win, and leaves the other colours',
		own: { textColor: 'sea', backgroundColor: 'sand' },
		first: {},
		changed: { textColor: undefined, backgroundColor: undefined, style: red },
		result: { backgroundColor: 'sand', style: red },
	},
	{
		what: 'gives a border whole, apart from its corners',
		own: { style: { border: { top: { width: '9px' }, radius: '4px' } } },
		first: { borderColor: 'sea' },
		changed: { borderColor: 'sea', style: { border: { width: '1px' } } },
		result: { borderColor: 'sea', style: { border: { width: '1px', radius: '4px' } } },
	},
	{
		what: "colours links, and leaves the pointer's colour",
		own: { style: { elements: { link: { ':hover': red } } } },
		first: {},
		changed: { style: { elements: { link: red } } },
		result: { style: { elements: { link: { ...red, ':hover': red } } } },
	},
	{
		what: 'leaves links that have a colour of their own',
		own: { style: { elements: { link: red } } },
		first: {},
		changed: { textColor: 'sea', style: { elements: { link: sea } } },
		result: { textColor: 'sea', style: { elements: { link: red } } },
	},
	{
		what: "has links follow that are shown in their text's colour",
		own: { textColor: 'sand', style: { elements: { link: sand } } },
		first: { style: { elements: { link: red } } },
		changed: { textColor: 'sea', style: { elements: { link: red } } },
		result: { textColor: 'sea', style: { elements: { link: sea } } },
	},
])('$what', ({ own, first, changed, result }) => {
	expect({ ...own, ...getSameChange(own, first, changed) }).toEqual(result);
});
