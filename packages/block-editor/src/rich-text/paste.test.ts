import { create } from '@veltrane/rich-text';
import { expect, test, vi } from 'vitest';
import { handlePaste } from './paste';

test.each(['', '<meta charset="utf-8">'])('selected words stay when %j is pasted', (html) => {
	const onChange = vi.fn<() => void>();
	const value = { ...create({ text: 'one two' }), start: 4, end: 7 };
	handlePaste({ value, onChange, html, plainText: '', files: [], activeFormats: [] }, {});
	expect(onChange).not.toHaveBeenCalled();
});
