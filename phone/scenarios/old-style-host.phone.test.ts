import { device, expect, field, open, paragraphs, savedHtml, scenario } from '@veltrane/phone';

device.scheme = 'dark';
device.hasOldStyleBridge = true;

scenario('starts dark with a module that has its constant on itself', async () => {
	await open(paragraphs('One'));
	expect(Number(field('One').view.props.color) >>> 0).toBe(0xffffffff);
	expect(await savedHtml()).toBe(paragraphs('One'));
});
