export { VkIdService, type VkIdAuthSuccessEvent } from './vk-id-service';
