/*
 * Ties each register command to the proxy, mediator and commands that belong to it. It holds
 * classes only and creates nothing itself. The entries differ in what they bring: some have a
 * proxy with its mediator, some a command as well, and others a mediator alone.
 */
import type { Installations, Registrations } from '../framework/modules';
import { CSProtocolMediator } from './CSProtocolMediator';
import { ConnectCommand, GameServerMediator } from './GameServerMediator';
import { GameServerProxy } from './GameServerProxy';
import { InitKVMapJsonCommand, JsonMediator, JsonProxy } from './JsonProxy';
import { ProtocolMediator, ProtocolProxy } from './ProtocolProxy';
import { StreamerMediator } from './StreamerMediator';

export const REGISTRATIONS: Registrations = {
  // The store knows whom a login is of before anybody asks for anything.
  RegisterProtocolCommand: { proxy: ProtocolProxy, mediator: ProtocolMediator },
  RegisterJsonCommand: { proxy: JsonProxy, mediator: JsonMediator, commands: [InitKVMapJsonCommand] },
  RegisterGameServerCommand: { proxy: GameServerProxy, mediator: GameServerMediator, commands: [ConnectCommand] },
  RegisterCSProtocolCommand: { mediator: CSProtocolMediator },
  RegisterStreamerCommand: { mediator: StreamerMediator },
};

/**
 * Nothing in this folder has an installation, so the table is empty.
 */
export const INSTALLATIONS: Installations = {};
