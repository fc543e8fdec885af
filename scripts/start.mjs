import { parseArgs } from 'node:util';
import { installPackages } from './install.mjs';

const { host, port } = parseArgs({
	options: { host: { type: 'boolean' }, port: { type: 'string' } },
}).values;

installPackages();

const { createServer } = await import('vite');
const server = await createServer({
	server: { open: true, host, port: port ? Number(port) : undefined },
});
await server.listen();
server.printUrls();
server.bindCLIShortcuts({ print: true });
